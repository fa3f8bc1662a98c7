namespace Match3.ECS.Systems;

/// <summary>With all targets reached the player's part is over.</summary>
public sealed class CheckTargetsReachedSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<StateEntity> _targets = contexts.state.GetGroup(StateMatcher.AllOf(StateMatcher.Target, StateMatcher.Counter));

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.AllOf(StateMatcher.Target, StateMatcher.Counter).Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        // Sludge and darkness can grow once more before the level ends. It is won only once.
        if (_state.isTargetsReached)
            return;
        foreach (var target in _targets)
        {
            if (!target.IsTargetAchieved())
                return;
        }
        _state.isTargetsReached = true;
        _state.WaitCalmingFor(CalmWaiter.GameCompletion);
        _input.Block(InputBlocker.TargetsReached);
    }
}
