using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Lights the candle of the lantern whose turn it is, one of each colour.</summary>
public sealed class LanternCandleFireSystem(Contexts contexts) : SafeMultiReactiveSystem<IEntity>(contexts)
{
    private readonly Group<FrontItemsEntity> _lanterns = contexts.frontItems.GetGroup(
        FrontItemsMatcher.AllOf(FrontItemsMatcher.Lantern, FrontItemsMatcher.View).NoneOf(FrontItemsMatcher.Destroying, FrontItemsMatcher.Destroyed));

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.state.CreateCollector(StateMatcher.GameplayStarted.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Lantern, FrontItemsMatcher.Destroyed).Added()),
    ];

    protected override bool Filter(IEntity entity) => true;

    protected override void SafeExecute(List<IEntity> entities)
    {
        foreach (var lanterns in _lanterns.GetEntities().GroupBy(static lantern => lantern.lantern.Color))
            lanterns.MinBy(static lantern => lantern.lantern.Order)!.view.SceneObject.Alive()?.Get<LanternView>()?.SetCandleLight();
    }
}
