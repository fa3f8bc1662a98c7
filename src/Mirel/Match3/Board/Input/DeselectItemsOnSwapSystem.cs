/*
 * Clears the selection on the selected items whenever a swap request appears.
 */
namespace Match3.ECS.Systems;

/// <summary>Nothing stays selected once a swap was asked for, even a refused one.</summary>
public sealed class DeselectItemsOnSwapSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Group<ItemsEntity> _selected = contexts.items.GetGroup(ItemsMatcher.Selected);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.Swap.Added());

    /// <summary>
    /// Nothing is read from the request, so it does not matter here whether it still has its swap,
    /// for instance after ItemsSwapSystem refused it.
    /// </summary>
    protected override bool Filter(ReactionsEntity entity) => true;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var item in _selected)
            item.isSelected = false;
    }
}
