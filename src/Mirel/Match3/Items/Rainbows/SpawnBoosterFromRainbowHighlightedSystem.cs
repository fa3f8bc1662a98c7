/*
 * Finishes what RainbowSpreadSystem begins when a rainbow makes boosters. When the delay of an
 * explosion with a booster type runs out, the item in its cell is reborn as that booster. The
 * booster is locked and highlighted, and a second explosion is set to fire it later.
 */
using Match3.ECS.Components.Items;

namespace Match3.ECS.Systems;

/// <summary>Makes boosters of what a combined rainbow has reached, and has them go off together.</summary>
public sealed class SpawnBoosterFromRainbowHighlightedSystem(Contexts contexts, M3Settings settings, IRandomProvider random)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private const int ExplosionReserveTicks = 5;

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.AllOf(
        ReactionsMatcher.Explosion, ReactionsMatcher.BoosterSpawn, ReactionsMatcher.RainbowTarget, ReactionsMatcher.Delay).Removed());

    /// <summary>
    /// The trigger also fires when one of the other components leaves, so all that SafeExecute
    /// reads is checked here.
    /// </summary>
    protected override bool Filter(ReactionsEntity entity) => entity is { hasDelay: false, hasPosition: true, hasBoosterSpawn: true, hasRainbowTarget: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var explosion in entities)
        {
            var cell = explosion.position.Value;
            // The item is looked up anew, since the cell may have changed during the delay.
            if (_items.GetItemIn(cell) is not { } item || SpawnBooster(item, explosion) is not { } booster)
                continue;
            booster.IsExplodeLocked = true;
            booster.isHighlightedByRainbow = true;
            int delay = settings.RainbowItemsTotalExplosionTicks + ExplosionReserveTicks;
            // Without a BoosterSpawn this explosion can't come back through Filter, so the booster
            // is not reborn again. With 40 total ticks its delay is 45.
            _reactions.CreateExplosion(cell, delay, DestructionSource.Undefined).AddRainbowTarget(explosion.rainbowTarget.SourcePosition);
            explosion.RemoveRainbowTarget();
        }
    }

    private ItemsEntity? SpawnBooster(ItemsEntity item, ReactionsEntity explosion)
    {
        switch (explosion.boosterSpawn.Type)
        {
            // Both rocket types take the same path; the type asked for is not passed on.
            case BoosterType.RocketRow or BoosterType.RocketColumn:
                return _items.RebornToRocket(item, random);
            case BoosterType.Bomb:
                return _items.RebornToBomb(item);
            case BoosterType.Frog:
                return _items.RebornToFrog(item);
            default:
                // A type without a rebirth costs the item its life, and null keeps the caller from
                // setting the second explosion.
                Log.Error($"Can't reborn item {item} to booster: {explosion.boosterSpawn.Type}");
                item.StartDestroy(1);
                return null;
        }
    }
}
