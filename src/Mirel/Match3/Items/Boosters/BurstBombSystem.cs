using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>A bomb explodes all cells around it at once, a double one a wider circle.</summary>
public sealed class BurstBombSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Contexts _contexts = contexts;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly BoardContext _board = contexts.board;

    /// <summary>Bursts whose delay is over, or that never had one.</summary>
    internal static Collector<ReactionsEntity> CollectReady(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.AllOf(ReactionsMatcher.Burst).NoneOf(ReactionsMatcher.Delay).Added(),
        ReactionsMatcher.AllOf(ReactionsMatcher.Burst, ReactionsMatcher.Delay).Removed());

    internal static bool IsReady(ReactionsEntity entity) => entity is { hasBurst: true, hasDelay: false, isDestroyed: false };

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => IsReady(entity);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var burst in entities)
        {
            if (burst.burst.Type == BurstType.Bomb)
                Burst(burst, extent: 2, radius: 3);
            else if (burst.burst.Type == BurstType.DoubleBomb)
                Burst(burst, extent: 3, radius: 4);
        }
    }

    private void Burst(ReactionsEntity burst, int extent, int radius)
    {
        var center = burst.position.Value;
        int lockTicks = settings.DestroyTicks + settings.BombCellLockTicks;
        _cellStates.GetDelayedOccupation(center)?.SetDestroying(lockTicks);
        for (int dx = -extent; dx <= extent; dx++)
        {
            for (int dy = -extent; dy <= extent; dy++)
            {
                var cell = center + new IntVector2(dx, dy);
                if (Math.Abs(dx) + Math.Abs(dy) <= radius && _board.Contains(cell))
                    _contexts.CreateExplosionIn(cell, settings.BombDestroyTicks, lockTicks, DestructionSource.Bomb);
            }
        }
        burst.isDestroyed = true;
    }
}
