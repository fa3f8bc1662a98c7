using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Rockets explode their lines from the middle outwards, and push aside what lies along the way.</summary>
public sealed class BurstRocketSystem(Contexts contexts, RocketFlyEffect rocketEffects, M3Settings settings, IImpulseCollector impulses)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;

    private int DestroyDelayTicks => (int)(settings.LineDestroyDelay * settings.TickRate);

    private int SpreadTicks => (int)(settings.LineDestroySpread * settings.TickRate);

    private int CellLockedTicks => (int)(settings.LineDestroyCellLockedDelay * settings.TickRate);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => BurstBombSystem.CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => BurstBombSystem.IsReady(entity);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var burst in entities)
        {
            if (!DestroyLines(burst.burst.Type, burst.position.Value))
                continue;
            ExplodeOwnCell(burst.burst.Type, burst.position.Value);
            burst.isDestroyed = true;
        }
    }

    private bool DestroyLines(BurstType type, IntVector2 cell)
    {
        switch (type)
        {
            case BurstType.RocketRow:
                DestroyRow(cell);
                return true;
            case BurstType.RocketColumn:
                DestroyColumn(cell);
                return true;
            case BurstType.DoubleRocket:
                DestroyRow(cell);
                DestroyColumn(cell);
                return true;
            case BurstType.DoubleRocketEnforced:
                DestroyRow(cell + IntVector2.Up);
                DestroyRow(cell);
                DestroyRow(cell + IntVector2.Down);
                DestroyColumn(cell + IntVector2.Left);
                DestroyColumn(cell);
                DestroyColumn(cell + IntVector2.Right);
                return true;
            default:
                return false;
        }
    }

    private void ExplodeOwnCell(BurstType type, IntVector2 cell)
    {
        int lockTicks = type == BurstType.RocketRow ? DestroyDelayTicks + CellLockedTicks : GetColumnWaitTime(cell);
        if (_cellStates.GetDelayedOccupation(cell) is { } occupation)
            occupation.SetDestroying(lockTicks);
        else
            _cellStates.OccupyDelayed(cell, lockTicks);
        _reactions.CreateExplosion(cell, SpreadTicks, DestructionSource.RocketRow);
        _items.ExplodeItemIn(cell, DestructionSource.RocketRow);
    }

    /// <summary>Until the last cell of the column has exploded; nothing may fall into it before.</summary>
    private int GetColumnWaitTime(IntVector2 cell) =>
        settings.DestroyTicks + DestroyDelayTicks + Math.Max(cell.y, _board.board.Height - 1 - cell.y) * SpreadTicks + 1;

    private void DestroyRow(IntVector2 cell)
    {
        if (!_board.Contains(cell))
            return;
        ExplodeLine(cell, IntVector2.Right, DestructionSource.RocketRow);
        ExplodeLine(cell, IntVector2.Left, DestructionSource.RocketRow);
        PushLine(cell, IntVector2.Right, IntVector2.Up, IntVector2.Down);
        PushLine(cell, IntVector2.Left, IntVector2.Up, IntVector2.Down);
        PushSides(cell, IntVector2.Up, IntVector2.Down, distance: 0);
    }

    private void DestroyColumn(IntVector2 cell)
    {
        if (!_board.Contains(cell))
            return;
        int lockTicks = GetColumnWaitTime(cell);
        ExplodeLine(cell, IntVector2.Down, DestructionSource.RocketColumn, lockTicks);
        ExplodeLine(cell, IntVector2.Up, DestructionSource.RocketColumn, lockTicks);
        PushLine(cell, IntVector2.Down, IntVector2.Left, IntVector2.Right);
        PushLine(cell, IntVector2.Up, IntVector2.Left, IntVector2.Right);
        PushSides(cell, IntVector2.Left, IntVector2.Right, distance: 0);
    }

    /// <param name="lockTicks">Keeps all cells closed equally long; otherwise each opens soon after its own explosion.</param>
    private void ExplodeLine(IntVector2 from, IntVector2 step, DestructionSource source, int? lockTicks = null)
    {
        int delay = DestroyDelayTicks;
        for (var cell = from + step; _board.Contains(cell); cell += step)
        {
            _contexts.CreateExplosionIn(cell, delay, lockTicks ?? delay + CellLockedTicks, source);
            delay += SpreadTicks;
        }
    }

    private void PushLine(IntVector2 from, IntVector2 step, IntVector2 sideA, IntVector2 sideB)
    {
        int distance = 1;
        for (var cell = from + step; _board.Contains(cell); cell += step, distance++)
        {
            if (distance < rocketEffects.MaxDistance)
            {
                float strength = rocketEffects.MaxImpulse * rocketEffects.ExpansionCurve.At(distance / rocketEffects.MaxDistance);
                impulses.AddImpulse(cell, OnScreen(step) * strength, rocketEffects.StartTime + rocketEffects.DeltaTime * distance);
            }
            PushSides(cell, sideA, sideB, distance);
        }
    }

    private void PushSides(IntVector2 cell, IntVector2 sideA, IntVector2 sideB, int distance)
    {
        float delay = rocketEffects.WaveStartTime + rocketEffects.WaveDeltaTime * distance;
        impulses.AddImpulse(cell + sideA, OnScreen(sideA) * rocketEffects.WaveImpulse, delay);
        impulses.AddImpulse(cell + sideB, OnScreen(sideB) * rocketEffects.WaveImpulse, delay);
    }

    private static Vector2 OnScreen(IntVector2 step) => new(step.x, -step.y);
}
