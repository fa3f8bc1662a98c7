using Mirel.Persistence;

namespace Match3.Infrastructure;

/// <summary>How far the player has come in the order of a questline's levels. It is saved at once.</summary>
public sealed class LevelProgress(string questline)
{
    public static LevelProgress OfMainline { get; } = new("mainline");

    /// <summary>The number of the next level, from 1.</summary>
    public int Next => SaveFacade.Match3.GetLevelCounter(questline) + 1;

    public static void Begin(string level)
    {
        SaveFacade.Match3.AddStartedLevel(level);
        SaveLoop.SaveTo(SaveFlags.Disk);
    }

    /// <summary>An old level that is won again moves nobody on.</summary>
    public void Win(int number, string level, int movesLeft)
    {
        SaveFacade.Match3.AddCompletedLevel(level);
        SaveFacade.DailyQuests.AddCompletedLevel(level, movesLeft);
        if (number == Next)
            SaveFacade.Match3.IncrementLevelCounter(questline);
        SaveLoop.SaveTo(SaveFlags.Disk);
    }
}
