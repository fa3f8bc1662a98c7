namespace Match3.ECS.Systems;

/// <summary>Runs after each move of the player.</summary>
public abstract class AfterMoveSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    protected sealed override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.PlayerMadeMove.Added());

    protected sealed override bool Filter(StateEntity entity) => true;
}

/// <summary>Elements that act after each move wait for the board to come to rest. Until then the player can't make the next one.</summary>
public abstract class WaitCalmingSystem(Contexts contexts, CalmWaiter waiter, InputBlocker blocker) : AfterMoveSystem(contexts)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;

    /// <summary>There are such elements on the board.</summary>
    protected abstract bool IsNeeded { get; }

    protected sealed override void SafeExecute(List<StateEntity> entities)
    {
        if (!IsNeeded || _state.HaveCalmObserver(waiter))
            return;
        _state.WaitCalmingFor(waiter);
        _input.Block(blocker);
    }
}
