/*
 * Follows every change of the move count and tells it to the listeners. Only when the count
 * crosses between none and some does it also switch the input block, and on running out it asks
 * for GameCompletionSystem's turn.
 */
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Notices when the moves run out, and when the player gets new ones.</summary>
public sealed class ProcessMovesCountSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.MovesListener);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Moves.Added());

    protected override bool Filter(StateEntity entity) => entity.hasMoves;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        int count = _state.moves.Count;
        // Going from 5 to 4 changes nothing here; 1 to 0 blocks, and 0 to 5 unblocks.
        if (!_state.hasBonusTime && _state.isNoMovesLeft != count < 1)
            CheckNoMoves(count);
        _listeners.Tell<IMovesListener>(listener => listener.OnMovesChanged(count));
    }

    private void CheckNoMoves(int count)
    {
        _state.isNoMovesLeft = count < 1;
        if (count > 0)
        {
            _input.Unblock(InputBlocker.NoMovesLeft);
            return;
        }
        // The last move may still be playing out and reach the targets, so the outcome is left
        // until the board rests.
        _state.WaitCalmingFor(CalmWaiter.GameCompletion);
        _input.Block(InputBlocker.NoMovesLeft);
    }
}
