using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>
/// A frog jumps twice and hits the cells where it lands. It goes where it helps the player most. One that carries another
/// booster drops it at the second landing.
/// </summary>
public sealed class FrogJumpSystem(Contexts contexts, IRandomProvider random, FallingModel falling, M3Settings settings)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions), IInitializeSystem
{
    private const int FirstJump = 1;
    private const int SecondJump = 2;
    private const int Landed = 3;
    private const int ShortJump = 2;
    private const int LandingReserveTicks = 3;
    private const int AwayDistance = 10;

    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly TargetFinder _targetFinder = new(contexts, random, falling);

    public void Initialize() => _targetFinder.Initialize();

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.FrogJump.Added(), ReactionsMatcher.AllOf(ReactionsMatcher.FrogJump, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { isFrogJump: true, hasDelay: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        _targetFinder.PrepareCaches();
        foreach (var step in entities)
        {
            if (step.iteration.Value is FirstJump or SecondJump)
                MakeJump(step);
            else if (step.iteration.Value == Landed)
                TryActivateBooster(step);
            step.isDestroyed = true;
        }
        _targetFinder.ClearCaches();
    }

    private void MakeJump(ReactionsEntity step)
    {
        bool isFirst = step.iteration.Value == FirstJump;
        var from = step.position.Value;
        var to = GetJumpPosition(from, isFirst);
        var way = to - from;
        bool isShort = Math.Abs(way.x) <= ShortJump && Math.Abs(way.y) <= ShortJump;
        int total = isShort ? settings.FrogJump1stTotalTicks : settings.FrogJump2ndTotalTicks;
        int flight = isShort ? settings.FrogJump1stFlightTicks : settings.FrogJump2ndFlightTicks;

        _cellStates.OccupyDelayed(from, settings.FrogDelayBeforeJumpTicks);
        if (isFirst)
            _reactions.CreateExplosion(from, settings.FrogDelayBeforeJumpTicks, DestructionSource.Frog);
        if (to.y < 0)
            return;
        if (isFirst || !step.hasFrogToteBooster)
        {
            _cellStates.OccupyDelayed(to, total + LandingReserveTicks);
            _reactions.CreateExplosion(to, settings.FrogDelayBeforeJumpTicks + flight, DestructionSource.Undefined);
            _items.ExplodeItemIn(to, DestructionSource.Frog);
        }
        var next = _reactions.CreateNextFrogJump(step, to);
        next.AddFrogTarget(from);
        next.StartDelay(total);
    }

    private void TryActivateBooster(ReactionsEntity step)
    {
        var cell = step.position.Value;
        if (step.hasFrogToteBooster)
        {
            var burst = step.frogToteBooster.DropType switch
            {
                BoosterType.RocketColumn => BurstType.RocketColumn,
                BoosterType.RocketRow => BurstType.RocketRow,
                BoosterType.Bomb => BurstType.Bomb,
                _ => BurstType.Unknown,
            };
            if (burst != BurstType.Unknown)
                _reactions.CreateBurst(cell, burst);
            else
                Log.Error($"Unsupported booster drop type for frog: {step.frogToteBooster.DropType}");
        }
        _reactions.CreateNextFrogJump(step, cell).StartDelay(settings.FrogExplosionTicks);
    }

    private IntVector2 GetJumpPosition(IntVector2 from, bool isFirst)
    {
        if (_state.hasBonusTime)
        {
            return _targetFinder.GetBonusTimeBoostersPosition(PositionFilter.All)
                ?? _targetFinder.GetBonusTimeCoinsPosition(PositionFilter.All)
                ?? GetZakatPosition();
        }
        var (near, far) = (PositionFilter.NearTo(from), PositionFilter.FarOf(from));
        var position = isFirst
            ? _targetFinder.GetGameTargetPosition(near, TargetChoiceParams.None)
                ?? _targetFinder.GetBlockerPosition(near)
                ?? _targetFinder.GetSpecialFrogPosition(near)
                ?? _targetFinder.GetBlockerPosition(far)
                ?? _targetFinder.GetGameTargetPosition(far, TargetChoiceParams.None)
            : _targetFinder.GetGameTargetPosition(far, TargetChoiceParams.UseClosestUnderBook)
                ?? _targetFinder.GetGameTargetPosition(near, TargetChoiceParams.UseClosestUnderBook)
                ?? _targetFinder.GetBlockerPosition(far)
                ?? _targetFinder.GetBlockerPosition(near)
                ?? _targetFinder.GetSpecialFrogPosition(near);
        return position ?? _targetFinder.GetLastRandomPosition(PositionFilter.All) ?? GetZakatPosition();
    }

    /// <summary>Off the board, when nothing is left to hit.</summary>
    private IntVector2 GetZakatPosition()
    {
        int x = random.Next(-AwayDistance, _board.board.Width + AwayDistance);
        return new(x, random.Next(-AwayDistance, -2));
    }
}
