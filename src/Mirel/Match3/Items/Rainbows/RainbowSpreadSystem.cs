/*
 * Carries out a rainbow's spread once it has no delay. GetTargetGroup picks the items by target
 * kind, ActivateRainbow sorts them by distance, and one of two paths follows. Without a booster
 * type the items are highlighted in a wave and explode together. With one, each item gets its own
 * explosion, delayed by distance, and SpawnBoosterFromRainbowHighlightedSystem turns it into a
 * booster when that delay ends. Rainbow input stays blocked until RainbowUnblockInputSystem sees
 * the spread destroyed.
 */
using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>A rainbow reaches for all items of one colour, the nearest first, and explodes them or makes boosters of them.</summary>
public sealed class RainbowSpreadSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly Group<ItemsEntity> _colored = contexts.items.GetGroup(ItemsMatcher.Color);
    private readonly Group<ItemsEntity> _coins = contexts.items.GetGroup(ItemsMatcher.Coin);

    /// <summary>
    /// A spread created with a delay passes through here twice: Filter drops it when it is added,
    /// and the removal of Delay brings it back.
    /// </summary>
    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.RainbowSpread.Added(), ReactionsMatcher.AllOf(ReactionsMatcher.RainbowSpread, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasRainbowSpread: true, hasDelay: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var spread in entities)
            ActivateRainbow(spread);
    }

    private void ActivateRainbow(ReactionsEntity spread)
    {
        if (GetTargetGroup(spread) is not { } group)
            return;
        var source = spread.position.Value;
        // The target queries are lazy and may test isLocked, which the booster path sets. ToList
        // fixes the choice before anything changes.
        var nearestFirst = group.OrderBy(item => Distance(source, item)).ToList();
        if (spread.rainbowSpread.Spawn == BoosterType.Undefined)
            MakeDefaultSpread(source, nearestFirst);
        else
            MakeBoostersSpread(source, spread.rainbowSpread.Spawn, nearestFirst);
        spread.StartDestroy(settings.RainbowItemsTotalExplosionTicks);
        _input.Block(InputBlocker.Rainbow);
    }

    /// <summary>Null when there is nothing to reach for.</summary>
    private IEnumerable<ItemsEntity>? GetTargetGroup(ReactionsEntity spread)
    {
        switch (spread.rainbowSpread.Target)
        {
            case SpreadTarget.Gem:
                return spread.hasColor ? GetUnlocked(spread.color.Value) : null;
            case SpreadTarget.RandomGem:
                // The random gem lends just its colour; the spread then takes the unlocked items
                // of that colour, as for a plain gem target.
                return GetRandomGem() is { } gem ? GetUnlocked(gem.color.Value) : null;
            case SpreadTarget.TargetedGem:
                return GetTargetGroupForTargetGems();
            case SpreadTarget.Coin:
                return _coins.Where(static coin => !coin.isLocked);
            default:
                return null;
        }
    }

    private IEnumerable<ItemsEntity> GetUnlocked(ElementColor color) => _colored.Where(item => !item.isLocked && item.color.Value == color);

    private ItemsEntity? GetRandomGem()
    {
        var gems = _items.GetColorGems();
        return gems.Count == 0 ? null : gems.GetValue(random);
    }

    /// <summary>Gems of the commonest colour that the level asks for.</summary>
    private IEnumerable<ItemsEntity>? GetTargetGroupForTargetGems()
    {
        var gems = _items.GetColorGems();
        var wanted = _state.GetLevelTargetColors();
        // If the level wants red and blue and the board has 4 red, 7 blue and 9 green gems, blue
        // wins. Green could win only if no red or blue gem were there, since then all colours
        // count.
        var colors = gems.Where(gem => wanted.Contains(gem.color.Value)).GetColorListSortedByQuantity();
        if (colors.Count == 0)
            colors = gems.GetColorListSortedByQuantity();
        return colors.Count == 0 ? null : gems.Where(gem => gem.color.Value == colors[0]);
    }

    private void MakeDefaultSpread(IntVector2 source, List<ItemsEntity> group)
    {
        int total = settings.RainbowItemsTotalExplosionTicks;
        foreach (var item in group)
        {
            _reactions.CreateRainbowProjectile(source, item.position.Value, total);
            // The explosion waits for the whole spread plus the projectile's flight. With 40 and
            // 10 ticks the items explode after 50, near or far, and the rainbow's own cell after
            // 40.
            CreateRainbowItemExplosion(item, source, total + settings.RainbowProjectileFlyDurationTicks);
        }
        _reactions.CreateExplosion(source, total, DestructionSource.Rainbow).isRainbowExplosionSource = true;
        _cellStates.OccupyDelayed(source, total);
    }

    private void CreateRainbowItemExplosion(ItemsEntity item, IntVector2 source, int explosionDelay)
    {
        var explosion = _reactions.CreateExplosion(item.position.Value, explosionDelay, DestructionSource.Rainbow);
        explosion.AddRainbowTarget(source);
        // Coins are chosen without regard to colour, so an item may have none to hand on.
        if (item.hasColor)
            explosion.AddColor(item.color.Value);
        // Holds the item for the explosion made above, so that it does not go off before its turn.
        item.IsExplodeLocked = true;
        item.isHighlightedByRainbow = true;
        // Distance delays the highlight here, not the explosion. An item 5 cells away at 1.5 ticks
        // per cell gets 7, as the cast drops the half.
        item.ReplaceDelay(ComponentExtensions.TickIn((int)(Distance(source, item) * settings.RainbowHightlightDelayPerDistanceTicks)));
        item.ReplaceDestroyedBy(DestructionSource.Rainbow);
    }

    private void MakeBoostersSpread(IntVector2 source, BoosterType spawn, List<ItemsEntity> group)
    {
        foreach (var item in group)
        {
            // Here distance does delay the explosion, so boosters appear from the rainbow outward.
            int delay = (int)(Distance(source, item) * settings.RainbowBoosterDelayPerItemTicks);
            var explosion = _reactions.CreateExplosion(item.position.Value, delay, DestructionSource.Undefined);
            explosion.AddRainbowTarget(source);
            // An item that is locked or may not be reborn keeps the explosion made above, but gets
            // no booster and no projectile. The test must come before the lock below, or no item
            // would pass it.
            if (item.isLocked || item.isRebornToBoosterDisabled)
                continue;
            item.isLocked = true;
            // Together with RainbowTarget and the delay, this is what
            // SpawnBoosterFromRainbowHighlightedSystem looks for.
            explosion.AddBoosterSpawn(spawn);
            _reactions.CreateRainbowProjectile(source, item.position.Value, settings.RainbowItemsTotalExplosionTicks);
        }
    }

    private static float Distance(IntVector2 source, ItemsEntity item) => (item.position.Value - source).Magnitude;
}
