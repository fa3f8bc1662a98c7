using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Counts the moves down. The fewer are left, the tenser the music.</summary>
public sealed class ProcessPlayerMoveSystem(Contexts contexts, int startMovesCount) : SafeReactiveSystem<StateEntity>(contexts.state), IInitializeSystem
{
    private const int LastMoves = 5;

    private readonly StateContext _state = contexts.state;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.MovesListener);

    public void Initialize() => _state.SetMoves(startMovesCount);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.PlayerMadeMove.Added());

    protected override bool Filter(StateEntity entity) => entity.isPlayerMadeMove;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        foreach (var move in entities)
        {
            // Two quick swaps can share the last move. Nobody owes one for it: moves that are bought then all count.
            _state.ReplaceMoves(Math.Max(0, _state.moves.Count - 1));
            _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
            _listeners.Tell<IMovesListener>(static listener => listener.OnMoveMade());
            move.Destroy();
        }
        int stage = _state.moves.Count <= LastMoves ? 2 : _state.moves.Count <= startMovesCount / 2 ? 1 : 0;
        if (BoardSounds.Player.MusicStage < stage)
            BoardSounds.Player.MusicStage = stage;
    }
}
