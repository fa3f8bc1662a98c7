using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Keeps the frame around each gate, and gives it to the gate's main part, which lets it dissolve.</summary>
public sealed class GatesBordersViewSystem(Contexts contexts, GatesBordersBuilders gatesBorderBuilders)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Group<FrontItemsEntity> _mainParts =
        contexts.frontItems.GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.Gates, FrontItemsMatcher.View));

    /// <summary>The frame stands before the views do, so that it fades in with the board.</summary>
    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) => context.CreateCollector(
        FrontItemsMatcher.Gates.Added(),
        FrontItemsMatcher.AllOf(FrontItemsMatcher.Gates, FrontItemsMatcher.View).Added(),
        FrontItemsMatcher.AllOf(FrontItemsMatcher.Gates, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var gate in entities.GroupBy(static part => (part.gates.Index, part.gates.Color)))
        {
            if (gatesBorderBuilders[gate.Key.Index - 1, (int)gate.Key.Color - 1] is { } builder)
                Rebuild(builder, gate, gate.Key.Index, gate.Key.Color);
        }
    }

    private void Rebuild(GatesBordersBuilder builder, IEnumerable<FrontItemsEntity> changedParts, int index, ElementColor color)
    {
        foreach (var part in changedParts)
        {
            if (part.isDestroyed)
                builder.RemoveCell(part.position.Value);
            else
                builder.AddCell(part.position.Value);
        }
        var borders = builder.RebuildBorders();
        foreach (var main in _mainParts)
        {
            if (main.gates.Index == index && main.gates.Color == color)
                main.view.SceneObject.Alive()?.Get<MainGateView>()?.InitGateBorders(borders);
        }
    }
}
