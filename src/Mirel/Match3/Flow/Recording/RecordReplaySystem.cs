namespace Match3.ECS.Systems;

/// <summary>Plays a recorded game again: does every step of the record in its tick. Without a record it rests.</summary>
public sealed class RecordReplaySystem(Contexts contexts, GameRecordData? record) : SafeReactiveSystem<StateEntity>(contexts.state), IInitializeSystem
{
    private const long UsualStart = 120;
    private const int CalmTicksToSkip = 5;

    /// <summary>So many ticks before the next step the clock goes on after a leap.</summary>
    private const int TicksBeforeStep = 2;

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;
    private readonly RecordingContext _recording = contexts.recording;
    private RecordingEntity[] _steps = [];
    private int _next;
    private int _calmTicks = CalmTicksToSkip;

    public void Initialize()
    {
        if (record is null)
            return;
        if (record.GameStartedTick <= 0)
            record.GameStartedTick = UsualStart;
        // A record with a broken step is refused before anything of it stands on the board.
        var steps = RecordSteps.Read(record);
        _steps = [_recording.RecGameplayStarted(record.GameStartedTick), .. steps.Select(step => step.Create(_recording))];
        foreach (var step in _steps)
            step.isRecordReplay = true;
        _steps = [.. _steps.OrderBy(static step => step.recordTick.Value)];
    }

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_next >= _steps.Length)
            return;
        var step = _steps[_next];
        // Somebody may have stopped the replay.
        if (step is not { IsEnabled: true, isRecordReplay: true })
            return;
        if (Configuration.IsReplayAutoForward)
            SkipCalm(step.recordTick.Value);
        if (_state.tick.Current < step.recordTick.Value)
            return;
        do
            Apply(_steps[_next++]);
        while (_next < _steps.Length && AreOneGift(step, _steps[_next]));
    }

    /// <summary>Boosters of the same tick look for their cells together, and moves can come with them; all other steps come one by one.</summary>
    private static bool AreOneGift(RecordingEntity step, RecordingEntity next) =>
        next.IsEnabled && IsGift(step) && IsGift(next) && next.recordTick.Value == step.recordTick.Value;

    private static bool IsGift(RecordingEntity step) => step.hasRecordBooster || step.hasRecordMoves;

    private void Apply(RecordingEntity step)
    {
        if (step.isRecordGameplayStarted)
            _state.isGameplayStarted = true;
        else if (step.hasRecordSwap)
            _reactions.CreateSwap(step.position.Value, step.recordSwap.To);
        else if (step.isRecordDeselect)
            Tap(step.position.Value);
        else if (step.isRecordWand)
            _reactions.CreateWandUse(step.position.Value);
        else if (step.hasRecordDevTool)
            _reactions.CreateDevTool(step.position.Value, step.recordDevTool.action);
        else if (step.hasRecordBooster)
            _state.PrepareInGameBooster(step.recordBooster.Type, step.recordBooster.AllowBoosterSpawnPoints);
        else if (step.hasRecordMoves)
            contexts.AddMoves(step.recordMoves.Count, _state.tick.Current);
    }

    private void Tap(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is not { } item || !item.CanSelect())
            return;
        item.isSelected = true;
        item.isSelected = false;
    }

    /// <summary>While nothing happens on the board the clock leaps to the next step.</summary>
    private void SkipCalm(long nextTick)
    {
        if (!contexts.IsBoardCalmed() || _state.moveAvailability.State != MoveCheckState.Found)
        {
            _calmTicks = CalmTicksToSkip;
            return;
        }
        if (--_calmTicks > 0)
            return;
        _calmTicks = CalmTicksToSkip;
        if (nextTick - TicksBeforeStep > _state.tick.Current)
            _state.ReplaceTick(nextTick - TicksBeforeStep);
    }
}
