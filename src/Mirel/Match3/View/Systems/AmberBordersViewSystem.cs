namespace Match3.ECS.Systems;

/// <summary>Draws the seams between ambers. They only ever become fewer.</summary>
public sealed class AmberBordersViewSystem(Contexts contexts, IElementBordersBuilder amberBorderBuilder)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems), IInitializeSystem
{
    private readonly FrontItemsContext _frontItems = contexts.frontItems;

    public void Initialize()
    {
        amberBorderBuilder.AddCells([.. _frontItems.GetEntities(FrontItemsMatcher.Amber).Select(static amber => amber.position.Value)]);
        amberBorderBuilder.RebuildBorders();
    }

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Amber, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        amberBorderBuilder.RemoveCells([.. entities.Select(static amber => amber.position.Value)]);
        amberBorderBuilder.RebuildBorders();
    }
}
