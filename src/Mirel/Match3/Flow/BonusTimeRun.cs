using Match3.ECS;
using Match3.Infrastructure.Logic;

namespace Match3.Infrastructure;

/// <summary>Plays the bonus time that a game has not come to show. Nobody sees it.</summary>
public static class BonusTimeRun
{
    /// <summary>Two minutes. The longest bonus takes half a minute.</summary>
    private const int MostTicks = 2 * 60 * 60;

    /// <param name="boosters">How many go off, as far as there are coins that can become one.</param>
    /// <returns>The coins that the player gets for them.</returns>
    public static int CountCoins(LevelConfig level, int boosters)
    {
        if (boosters <= 0)
            return 0;
        using var run = new BoardRun(level, new LevelRunParams { RandomSeed = boosters });
        run.Start();
        var state = run.Contexts.state;
        state.ReplaceMoves(boosters);
        state.isTargetsReached = true;
        state.WaitCalmingFor(CalmWaiter.GameCompletion);
        for (int tick = 0; tick < MostTicks && run.IsRunning && !state.isGameComplete; tick++)
            run.Tick();
        return state.collectedCoins.Count;
    }
}
