namespace Match3.ECS.Systems;

/// <summary>Looks for a possible move whenever the board has come to rest, a few steps in each tick.</summary>
public sealed class CheckMovesAvailabilitySystem(Contexts contexts, IRandomProvider random, M3Settings settings) : IInitializeSystem, IExecuteSystem
{
    private const int TicksBeforeCheck = 3;
    private const int MaxIterationsPerTick = 15;
    private readonly StateContext _state = contexts.state;
    private int _iterationsCount;
    private int _checkWaitTicks;
    private int _nextPatternIdx;
    private int _nextColorIdx;

    private bool IsBoardBusy => contexts.input.IsBlocked() || _state.hasCalmObservers || !contexts.IsBoardCalmed();

    public void Initialize()
    {
        MovesChecker.Setup(contexts.items, contexts.board);
        _state.SetMoveAvailability(MoveCheckState.WaitForBoardCalm);
        _iterationsCount = Math.Clamp(MovesChecker.MaxIterationsCount / Math.Max(1, settings.CheckMovesTicks), 1, MaxIterationsPerTick);
    }

    public void Execute()
    {
        switch (_state.moveAvailability.State)
        {
            case MoveCheckState.WaitForBoardCalm when !IsBoardBusy:
                _state.ReplaceMoveAvailability(MoveCheckState.Checking);
                (_nextPatternIdx, _nextColorIdx, _checkWaitTicks) = (0, 0, TicksBeforeCheck);
                MovesChecker.ResetEnumerator();
                break;
            case MoveCheckState.Checking when _state.hasBonusTime || _state.isGameComplete:
                _state.ReplaceMoveAvailability(MoveCheckState.Disabled);
                break;
            case MoveCheckState.Checking when _checkWaitTicks > 0:
                if (IsBoardBusy)
                    _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
                _checkWaitTicks--;
                break;
            case MoveCheckState.Checking:
                RandomProviderSpy.BeginConcreteModule(nameof(CheckMovesAvailabilitySystem));
                Check();
                RandomProviderSpy.EndConcreteModule();
                break;
        }
    }

    private void Check()
    {
        for (int i = 0; i < _iterationsCount; i++)
        {
            if (_nextColorIdx == 0)
                MovesChecker.ShuffleColors(random);
            if (MovesChecker.CheckMoveAvailableIteration(ref _nextPatternIdx, ref _nextColorIdx))
            {
                _state.ReplaceMoveAvailability(MoveCheckState.Found);
                return;
            }
            if (_nextPatternIdx < 0)
            {
                _state.ReplaceMoveAvailability(MoveCheckState.NeedShuffle);
                _state.moveAvailabilityEntity!.StartDelay(settings.ShuffleGemsDelayTicks);
                return;
            }
        }
    }
}
