using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Tells whether there is a move: once a tick, with the last word.</summary>
public sealed class NotifyMoveAvailabilityChangedSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.CheckMovesListener);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.MoveAvailability.Added());

    protected override bool Filter(StateEntity entity) => entity.hasMoveAvailability;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _listeners.Tell<ICheckMovesListener>(listener => listener.MovesCheckStateChanged(_state.moveAvailability.State));
    }
}
