using Entities;

namespace Match3.ECS.Systems;

/// <summary>Once the board is at rest the sounds of matches begin from below again.</summary>
public sealed class MatchSoundsWaitCalmDownViewSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Calmed.Added());

    protected override bool Filter(StateEntity entity) => !_state.hasCalmObservers;

    protected override void SafeExecute(List<StateEntity> entities) => _state.ReplaceCurrentMatchStrike(0);
}
