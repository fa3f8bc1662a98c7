namespace Match3.ECS.Systems;

/// <summary>A gate goes with all its cells when its main part does.</summary>
public sealed class GateDestructionSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private static readonly Matcher<FrontItemsEntity> NotMainGatesMatcher =
        FrontItemsMatcher.AllOf(FrontItemsMatcher.Gates).NoneOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.Destroying);

    private readonly Group<FrontItemsEntity> _otherParts = contexts.frontItems.GetGroup(NotMainGatesMatcher);

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.Destroying).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity is { isGateMainPart: true, hasDestroying: true };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var main in entities)
        {
            foreach (var part in _otherParts.GetEntities())
            {
                if (part.gates.Index == main.gates.Index && part.gates.Color == main.gates.Color)
                    part.AddDestroying(main.destroying.CompleteTick);
            }
        }
    }
}
