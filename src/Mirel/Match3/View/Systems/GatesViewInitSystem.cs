using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Ties the views of all cells of a gate to that of its main part.</summary>
public sealed class GatesViewInitSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly Group<FrontItemsEntity> _gates =
        contexts.frontItems.GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.Gates, FrontItemsMatcher.View, FrontItemsMatcher.Position));

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.View).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity is { hasGates: true, hasView: true };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var main in entities)
        {
            if (main.view.SceneObject.Alive()?.Get<MainGateView>() is not { } mainView)
                continue;
            foreach (var part in _gates)
            {
                if (part.gates.Index == main.gates.Index && part.gates.Color == main.gates.Color)
                    part.view.SceneObject.Alive()?.Get<GateView>()?.Init(mainView.ForceField, _items.GetEntitiesWithPosition(part.position.Value).Count > 0);
            }
        }
    }
}
