/*
 * Lifts the input block of the starting phase when gameplay begins, and notes that moment in the
 * game's record.
 */
namespace Match3.ECS.Systems;

/// <summary>Opens the board for the player.</summary>
public sealed class ProcessGameplayStartedSystem(Contexts contexts, IPersistenceProvider persistence) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly RecordingContext _recording = contexts.recording;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.GameplayStarted.Added());

    protected override bool Filter(StateEntity entity) => entity.isGameplayStarted;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _input.Unblock(InputBlocker.GameStarting);
        // Recorded before the record is handed to persistence, so that the update already contains
        // the start and its tick.
        _recording.RecGameplayStarted(_state.tick.Current);
        persistence.UpdateRecord(_recording);
    }
}
