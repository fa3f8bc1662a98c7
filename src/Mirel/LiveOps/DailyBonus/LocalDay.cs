namespace Mirel.LiveOps;

/// <summary>Days by the player's own clock. They begin at a certain hour, and where the clock is changed one has 23 or 25 of them.</summary>
/// <param name="hour">From 0 to 23.</param>
/// <param name="second">Of that hour.</param>
public readonly record struct LocalDay(TimeZoneInfo Zone, int Hour, int Second = 0)
{
    private const int HalfDay = 12 * 60 * 60;

    /// <summary>When the day after this moment begins, in Unix seconds.</summary>
    public int NextStart(int moment)
    {
        var date = TimeZoneInfo.ConvertTimeFromUtc(moment.UnixTimeStampToDateTime(), Zone).Date;
        // An hour that comes twice counts the second time, so the day of this date may still have to begin.
        for (int days = 0; ; days++)
        {
            var start = date.AddDays(days).AddHours(Hour).AddSeconds(Second);
            int time = (start - Zone.GetUtcOffset(start)).ToUnixLocalTimeStamp();
            if (time > moment)
                return time;
        }
    }

    /// <summary>When the day that began at this moment is over. Whoever travels still has half a day.</summary>
    public int EndOf(int start) => NextStart(start + HalfDay);
}
