/*
 * Measures dispatching an event with 500 checkers alive, half of them set up for coins and half
 * for wood. The timed event names the coin; the one measured for allocations is of a kind that
 * none of these checkers was given.
 */
using Engine;
using Events;

namespace Benchmarks;

/// <summary>What an event costs when many wait for it, and when nobody does.</summary>
internal static class EventsBenchmark
{
    private const int Watchers = 500;

    public static void Run()
    {
        using var game = new Game();
        for (int i = 0; i < Watchers; i++)
        {
            string item = i % 2 == 0 ? "resources/coin" : "resources/wood";
            new EventChecker().Init([new TokenActivationEvent { Event = "ResourceGained", Item = item, Value = int.MaxValue }]);
        }
        // Nanoseconds for a dispatch, divided by 1,000 to print microseconds.
        Measure.Print("events.dispatch", Measure.Nanoseconds(1000, static steps =>
        {
            for (int i = 0; i < steps; i++)
                SignalsContext.Dispatch(EventEnum.ResourceGained, "resources/coin");
        }) / 1000, "us");
        Measure.Print("events.alloc", Measure.AllocatedBytes(1000, static steps =>
        {
            for (int i = 0; i < steps; i++)
                SignalsContext.Dispatch(EventEnum.HasResource, "resources/coin", i, "location/forest");
        }), "bytes");
    }
}
