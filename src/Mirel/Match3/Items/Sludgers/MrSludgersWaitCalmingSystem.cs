namespace Match3.ECS.Systems;

/// <summary>After each move sludgers wait for the board to come to rest. They may share the turn with darkness.</summary>
public sealed class MrSludgersWaitCalmingSystem(Contexts contexts) : AfterMoveSystem(contexts)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<FrontItemsEntity> _sludgers = contexts.frontItems.GetGroup(FrontItemsMatcher.MrSludger);

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (!_sludgers.Any(static sludger => sludger is { isDestroyed: false, hasDestroying: false }))
            return;
        _state.WaitCalmingFor(CalmWaiter.SludgerAndDarkness);
        _input.Block(InputBlocker.Sludger);
    }
}
