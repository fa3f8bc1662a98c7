namespace Match3.ECS.Systems;

/// <summary>After each move darkness wants to grow when the board has come to rest.</summary>
public sealed class DarknessWaitCalmingSystem(Contexts contexts) : AfterMoveSystem(contexts)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<FrontItemsEntity> _darkness = contexts.frontItems.GetGroup(FrontItemsMatcher.Darkness);

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_darkness.Count == 0)
            return;
        _state.isDarknessExpansionNeeded = !_darkness.Any(static darkness => darkness.isDestroyed || darkness.hasDestroying);
        _state.WaitCalmingFor(CalmWaiter.SludgerAndDarkness);
        _input.Block(InputBlocker.Darkness);
    }
}
