namespace Match3.ECS.Systems;

/// <summary>Gives up the cells that an eye saw before it went, moved or had to look again.</summary>
public sealed class StoningCellsRemoveByEyeSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.StoningEye, ItemsMatcher.Destroyed).Added(),
        ItemsMatcher.AllOf(ItemsMatcher.StoningEye, ItemsMatcher.PreviousPosition).Added(),
        ItemsMatcher.AllOf(ItemsMatcher.StoningEye, ItemsMatcher.NeedRefresh).Added());

    protected override bool Filter(ItemsEntity entity) => entity.hasStoningEye;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var eye in entities)
        {
            foreach (var cell in _reactions.GetEntitiesWithStoningCell(eye.stoningEye.Id))
                cell.isDestroyed = true;
            eye.isNeedRefresh = false;
        }
    }
}
