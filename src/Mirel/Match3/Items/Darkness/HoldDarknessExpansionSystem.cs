namespace Match3.ECS.Systems;

/// <summary>Darkness that was hit keeps all darkness from growing in this turn.</summary>
public sealed class HoldDarknessExpansionSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly StateContext _state = contexts.state;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Darkness, FrontItemsMatcher.Destroying).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.isDarkness;

    protected override void SafeExecute(List<FrontItemsEntity> entities) => _state.isDarknessExpansionNeeded = false;
}
