namespace Match3.ECS.Systems;

/// <summary>Outlines sludge; what takes more than one hit looks different.</summary>
public sealed class SludgeBordersViewSystem(Contexts contexts, IElementBordersBuilder sludgeBorderBuilder, IElementBordersBuilder improvedSludgeBorderBuilder)
    : SafeReactiveSystem<BackItemsEntity>(contexts.backItems)
{
    protected override Collector<BackItemsEntity> GetTrigger(Context<BackItemsEntity> context) =>
        context.CreateCollector(BackItemsMatcher.AllOf(BackItemsMatcher.Sludge, BackItemsMatcher.Lives).Added());

    protected override bool Filter(BackItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<BackItemsEntity> entities)
    {
        foreach (var sludge in entities)
        {
            Update(sludgeBorderBuilder, sludge, sludge.lives.Value == 1);
            Update(improvedSludgeBorderBuilder, sludge, sludge.lives.Value > 1);
        }
        sludgeBorderBuilder.RebuildBorders();
        improvedSludgeBorderBuilder.RebuildBorders();
    }

    private static void Update(IElementBordersBuilder builder, BackItemsEntity sludge, bool isInside)
    {
        if (isInside)
            builder.AddCell(sludge.position.Value);
        else
            builder.RemoveCell(sludge.position.Value);
    }
}
