/*
 * Measures the entity context under the load of a full board: changing a component, switching a
 * flag, looking up by position, and creating with destroying. Run sets up the groups and the
 * collector first, since keeping them up to date is part of the cost, and then hands each piece of
 * work to Report, which measures its time and its allocations separately.
 */
using Match3;

namespace Benchmarks;

/// <summary>A board's worth of items in a context with ten groups; three of them, and a collector, watch the lives.</summary>
internal static class EntitiesBenchmark
{
    private const int Steps = 200_000;

    public static void Run()
    {
        var items = new Contexts().items;
        // The context brings two groups of its own, for its indexes.
        foreach (var matcher in new[]
        {
            ItemsMatcher.Lives,
            ItemsMatcher.AllOf(ItemsMatcher.Lives, ItemsMatcher.Coin),
            ItemsMatcher.AnyOf(ItemsMatcher.Lives, ItemsMatcher.Barrel),
            ItemsMatcher.Gem, ItemsMatcher.Booster, ItemsMatcher.Moving, ItemsMatcher.Destroying, ItemsMatcher.Destroyed,
        })
            items.GetGroup(matcher);
        var collector = items.CreateCollector(ItemsMatcher.Lives);
        // One coin a cell: number 10 lands on (1, 1).
        var coins = Enumerable.Range(0, 81).Select(cell => CreateCoin(items, new IntVector2(cell % 9, cell / 9))).ToArray();

        Report("replace", steps =>
        {
            for (var step = 0; step < steps; step++)
            {
                coins[step % coins.Length].ReplaceLives(step);
                // Cleared once in each pass over the 81 coins, so the collector does not hold on
                // to changes from the whole run.
                if (step % coins.Length == 0)
                    collector.Clear();
            }
        });
        Report("flag", steps =>
        {
            // The value turns with each pass: steps 0 to 80 set it, 81 to 161 unset it, so from
            // the second pass on each write is a real change.
            for (var step = 0; step < steps; step++)
                coins[step % coins.Length].isDestroyed = step / coins.Length % 2 == 0;
        });
        Report("lookup", steps =>
        {
            for (var step = 0; step < steps; step++)
                foreach (var item in items.GetEntitiesWithPosition(new IntVector2(step % 9, step / 9 % 9)))
                    _ = item.isDestroyed;
        });
        Report("create", steps =>
        {
            for (var step = 0; step < steps; step++)
            {
                // Each coin dies in the step that made it, so the context does not fill up as the
                // steps go on.
                CreateCoin(items, IntVector2.One).Destroy();
                collector.Clear();
            }
        });
    }

    private static ItemsEntity CreateCoin(ItemsContext items, IntVector2 cell)
    {
        var coin = items.CreateEntity();
        coin.AddPosition(cell);
        coin.isCoin = true;
        coin.AddLives(3);
        return coin;
    }

    private static void Report(string name, Action<int> work)
    {
        // The work runs for the time and again for the bytes, so it has to bear being repeated on
        // the same entities.
        Measure.Print($"entities.{name}", Measure.Nanoseconds(Steps, work), "ns");
        Measure.Print(name == "replace" ? "entities.alloc" : $"entities.{name}.alloc", Measure.AllocatedBytes(Steps, work), "bytes");
    }
}
