/*
 * Gets its turn from CheckCalmSystem after the moves have run out or the targets have been
 * reached. While a booster is still requested or landing it only queues up again. Otherwise it
 * closes the board for moves and picks one of three endings: the listeners hear that no moves are
 * left, bonus time starts, or the game is marked complete, which NotifyGameCompleteSystem passes
 * on.
 */
using Match3.ECS.Components.State;
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Decides, on a board at rest, how the level ends: with bonus time, at once, or by asking for more moves.</summary>
public sealed class GameCompletionSystem(Contexts contexts, M3Settings settings, LevelRunParams runParams)
    : AfterCalmSystem(contexts, CalmWaiter.GameCompletion), IInitializeSystem
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ItemsEntity> _boosters = contexts.items.GetGroup(ItemsMatcher.Booster);
    private readonly Group<ReactionsEntity> _landingBoosters = contexts.reactions.GetGroup(ReactionsMatcher.BoosterInjection);
    private readonly Group<StateEntity> _requestedBoosters = contexts.state.GetGroup(StateMatcher.InGameBooster);
    private readonly Group<ListenersEntity> _movesListeners = contexts.listeners.GetGroup(ListenersMatcher.MovesListener);
    private readonly Group<ListenersEntity> _bonusTimeListeners = contexts.listeners.GetGroup(ListenersMatcher.BonusTimeListener);

    public void Initialize() => _state.isBonusTimeNeeded = !runParams.SkipBonusTime;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        // Bonus time leaves no gem that one could land on.
        if (_landingBoosters.Count + _requestedBoosters.Count > 0)
        {
            // CheckCalmSystem took this waiter off the list when it gave the turn, so without a
            // new request the level would not end.
            _state.WaitCalmingFor(CalmWaiter.GameCompletion);
            return;
        }
        _state.ReplaceMoveAvailability(MoveCheckState.Disabled);
        // Reached targets win over spent moves: when the last move does both, nobody is asked for
        // more.
        if (!_state.isTargetsReached)
        {
            _movesListeners.Tell<IMovesListener>(static listener => listener.OnNoMovesLeft());
        }
        else if (_state.isBonusTimeNeeded && (_boosters.Count > 0 || _state.moves.Count > 0))
        {
            StartBonusTime();
        }
        else
        {
            _state.isGameComplete = true;
        }
    }

    private void StartBonusTime()
    {
        // From here on ProcessMovesCountSystem no longer treats a count of zero as running out of
        // moves.
        _state.SetBonusTime(BonusTimePhase.Start).StartDelay(settings.TickRate);
        _bonusTimeListeners.Tell<IBonusTimeListener>(static listener => listener.OnBonusTimeStarted());
    }
}
