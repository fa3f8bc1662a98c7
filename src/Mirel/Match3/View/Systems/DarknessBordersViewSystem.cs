namespace Match3.ECS.Systems;

/// <summary>Keeps the outline of darkness around the cells that it has.</summary>
public sealed class DarknessBordersViewSystem(Contexts contexts, IElementBordersBuilder darknessBorderBuilder)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) => context.CreateCollector(
        FrontItemsMatcher.Darkness.Added(), FrontItemsMatcher.AllOf(FrontItemsMatcher.Darkness, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var darkness in entities)
        {
            if (darkness.isDestroyed)
                darknessBorderBuilder.RemoveCell(darkness.position.Value);
            else
                darknessBorderBuilder.AddCell(darkness.position.Value);
        }
        darknessBorderBuilder.RebuildBorders();
    }
}
