namespace Match3.ECS.Systems;

/// <summary>
/// Once the board is at rest the sounds of matches begin from below again. Nobody is told of the calm when nobody waits for
/// it, but then the search for the next move begins.
/// </summary>
public sealed class MatchSoundsWaitCalmDownViewSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.Calmed.Added(), StateMatcher.MoveAvailability.Added());

    protected override bool Filter(StateEntity entity) =>
        !_state.hasCalmObservers && (entity.hasCalmed || entity is { hasMoveAvailability: true, moveAvailability.State: MoveCheckState.Checking });

    protected override void SafeExecute(List<StateEntity> entities) => _state.ReplaceCurrentMatchStrike(0);
}
