/*
 * Pays out coffers for the hits that CofferKind collects. Open turns whole sets of hits into a
 * number of coins and keeps the rest, and ThrowCoins makes one drop per coin, for
 * CofferDropStartSystem and CofferDropFinishSystem to carry on. Coffers handled in one run draw
 * their targets from one shuffled queue.
 */
namespace Match3.ECS.Systems;

/// <summary>A coffer that has been hit often enough opens, and throws coins at gems.</summary>
public sealed class CofferActivateSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private const int MostCoinLives = 3;
    /// <summary>
    /// Keeps the target cell occupied a little beyond the planned landing.
    /// </summary>
    private const int LandingReserveTicks = 3;

    // By the coffer's level, from 1.
    private static readonly int[] hitsPerLevel = [1, 2, 3];
    private static readonly int[] coinsPerLevel = [1, 3, 4];

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly BoardContext _board = contexts.board;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Coffer, FrontItemsMatcher.Hits).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity is { hasCoffer: true, hasHits: true };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        // Filled only when a coffer owes coins, then shared by the rest of this run.
        Queue<IntVector2>? targets = null;
        foreach (var coffer in entities)
        {
            int coins = Open(coffer);
            if (coins > 0)
                ThrowCoins(coffer.position.Value, coins, targets ??= ShuffleFreeGems());
        }
    }

    /// <returns>The coins that it owes for its hits.</returns>
    private int Open(FrontItemsEntity coffer)
    {
        int level = coffer.coffer.Level - 1;
        if (level < 0 || level >= hitsPerLevel.Length)
        {
            Log.Error($"Unsupported chest level:{coffer.coffer.Level}");
            return 0;
        }
        // At level 3, 7 hits divide by 3 into 2 openings with 1 hit left, which owes 4 * 2 = 8
        // coins.
        var (times, rest) = Math.DivRem(coffer.hits.Value, hitsPerLevel[level]);
        if (times == 0)
            return 0;
        // The count falls here, which is how CofferView recognises an opening. The rest is below
        // the price, so running again without new hits pays nothing.
        coffer.ReplaceHits(rest);
        // CofferKind ignores hits while a delay is present, so none are counted during the
        // opening.
        coffer.ReplaceDelay(ComponentExtensions.TickIn(settings.ChestOpenTicks));
        return coinsPerLevel[level] * times;
    }

    /// <summary>Coffers that open together share them, so no gem is hit twice.</summary>
    private Queue<IntVector2> ShuffleFreeGems()
    {
        var gems = _items.GetFreeGems().GetEntities();
        gems.Shuffle(random);
        return new(gems.Select(static gem => gem.position.Value));
    }

    private void ThrowCoins(IntVector2 source, int coins, Queue<IntVector2> targets)
    {
        // Coins without a gem left to hit are not thrown and not owed later.
        for (; coins > 0 && targets.TryDequeue(out var target); coins--)
        {
            // A board setting of 0 means 1 to 3 lives at random.
            int lives = _board.board.CoinsSpawnLives != 0 ? _board.board.CoinsSpawnLives : random.Next(1, MostCoinLives + 1);
            _reactions.CreateCofferDrop(source, target, lives, settings.ChestDropDelayTicks);
            _cellStates.OccupyDelayed(target, settings.ChestDropFlyTicks + settings.ChestDropDelayTicks + LandingReserveTicks);
        }
    }
}
