namespace Mirel.LiveOps;

/// <summary>Days by the player's own clock. They begin at a certain hour, and can have 23 or 25 of them.</summary>
public static class LocalDay
{
    private const int HalfDay = 12 * 60 * 60;

    /// <summary>When the day after this moment begins, in Unix seconds.</summary>
    public static int NextStart(int moment, int hour)
    {
        var date = moment.UnixTimeStampToDateTime().ToLocalTime().Date;
        // Where the clock is set back an hour comes twice, so the day before may still have to begin.
        return Enumerable.Range(-1, 4).Select(days => date.AddDays(days).AddHours(hour).ToUnixUtcTimeStamp()).First(start => start > moment);
    }

    /// <summary>When the day that began at this moment is over. Whoever travels still has half a day.</summary>
    public static int EndOf(int start, int hour) => NextStart(start + HalfDay, hour);
}
