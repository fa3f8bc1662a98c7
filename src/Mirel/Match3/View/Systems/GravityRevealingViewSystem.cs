namespace Match3.ECS.Systems;

/// <summary>Where things don't simply fall down, a wind blows along their ways now and then, as long as the board is quiet.</summary>
public sealed class GravityRevealingViewSystem(
    Contexts contexts, M3Settings settings, M3ViewHabits habits, FallingModel falling, IImpulseCollector impulseCollector)
    : SafeReactiveSystem<StateEntity>(contexts.state), IInitializeSystem
{
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly Group<ReactionsEntity> _matches = contexts.reactions.GetGroup(ReactionsMatcher.Match);

    /// <summary>The cells that the wind reaches next.</summary>
    private List<IntVector2> _falldownWave = [];

    private bool _hasAbnormalGravity;
    private long _lastShowedWaveTick;
    private long _lastMatchTick;
    private long _nextWaveIterationTick;

    private M3ViewHabits.WindRevealingEffect Wind => habits.WindRevealing;

    private float ImpulsePower => Wind.Impulse;

    private long NextWaveTicksDelay => Ticks(Wind.WaveDelay);

    private long AfterMatchTicksDelay => Ticks(Wind.AfterMatchDelay);

    private long NextIterationTicksDelay => Ticks(Wind.StepInterval);

    private bool GameIsPlaying => _state is { isGameplayStarted: true, isGameComplete: false, hasBonusTime: false };

    public void Initialize()
    {
        _hasAbnormalGravity = _board.GetGroup(BoardMatcher.Gravity).Any(static cell => cell.gravity.Direction != Direction4.Down);
        // The first one blows as the player begins.
        (_lastShowedWaveTick, _lastMatchTick) = (-NextWaveTicksDelay, -AfterMatchTicksDelay);
    }

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => _hasAbnormalGravity && GameIsPlaying;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        CheckReadyToStartWave();
        TryRevealIteration();
    }

    private long Ticks(float seconds) => (long)(seconds * settings.TickRate);

    private void CheckReadyToStartWave()
    {
        if (_falldownWave.Count > 0)
            return;
        long now = _state.tick.Current;
        if (_matches.Count > 0)
            _lastMatchTick = now;
        if (now >= _lastShowedWaveTick + NextWaveTicksDelay && now >= _lastMatchTick + AfterMatchTicksDelay)
            PrepareWaveStart(now);
    }

    private void PrepareWaveStart(long now)
    {
        _lastShowedWaveTick = now;
        _falldownWave = falling.GetTopPositions();
        BoardSounds.Play(M3SoundEnum.Gravity);
    }

    private void TryRevealIteration()
    {
        long now = _state.tick.Current;
        if (now < _nextWaveIterationTick || _falldownWave.Count == 0)
            return;
        var next = new List<IntVector2>(_falldownWave.Count);
        foreach (var cell in _falldownWave)
        {
            var below = cell;
            if (falling.TryFallDown(ref below))
                next.Add(below);
            TryRevealGravityAt(cell);
        }
        _falldownWave = next;
        _nextWaveIterationTick = now + NextIterationTicksDelay;
    }

    private void TryRevealGravityAt(IntVector2 pos)
    {
        if (!_board.CanHoldElement(pos))
            return;
        var gravity = falling.GravityIn(pos);
        var way = (IntVector2)gravity;
        impulseCollector.AddCustomImpulse(pos, new Vector2(way.x, -way.y) * ImpulsePower, Wind.Elasticity, Wind.FadeFactor);
        if (ViewFacade.GetEffect(pos, EffectType.GravityReveal) is { } arrow)
            arrow.LocalAngle = ViewFacade.ToZEulerAngle(gravity);
    }
}
