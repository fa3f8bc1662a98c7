/*
 * Turns a booster that leaves the selected group while being destroyed into a deselect step,
 * stamped with the current tick and the booster's cell, and asks the persistence provider to save
 * after each one.
 */
namespace Match3.ECS.Systems;

/// <summary>Records each booster that the player has set off by a tap.</summary>
public sealed class RecordBoosterDestroyByDeselectSystem(Contexts contexts, IPersistenceProvider persistence) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly StateContext _state = contexts.state;
    private readonly RecordingContext _recording = contexts.recording;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.Selected).Removed());

    /// <summary>
    /// A booster that was merely deselected has no destroying component and leaves no step.
    /// </summary>
    protected override bool Filter(ItemsEntity entity) => entity.hasDestroying;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var booster in entities)
        {
            _recording.CreateRecordEntity(_state.tick.Current, booster.position.Value).isRecordDeselect = true;
            persistence.UpdateRecord(_recording);
        }
    }
}
