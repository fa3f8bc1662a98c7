/*
 * Passes the end of the game to the listeners, together with whether the targets were reached.
 */
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Tells the end of the level, once the board has finished showing it.</summary>
public sealed class NotifyGameCompleteSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.GameCompleteListener);

    /// <summary>
    /// Two events are needed: completion without a delay is told at once, while with one the filter
    /// holds it back until the delay's removal wakes the system again.
    /// </summary>
    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(
        StateMatcher.GameComplete.Added(), StateMatcher.AllOf(StateMatcher.GameComplete, StateMatcher.Delay).Removed());

    protected override bool Filter(StateEntity entity) => entity is { isGameComplete: true, hasDelay: false };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _listeners.Tell<IGameCompleteListener>(listener => listener.OnGameComplete(_state.isTargetsReached));
    }
}
