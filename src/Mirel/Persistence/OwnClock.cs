using Kernova.Saves;

namespace Mirel.Persistence;

/// <summary>An entry with something that the player has for a while.</summary>
public interface ILastingEntry : IEntry
{
    /// <summary>The game has been away: called once for each start.</summary>
    /// <param name="saved">When the save was written, by the device's clock.</param>
    void PassTime(int saved);
}

/// <summary>
/// How time passes for one thing that the player has for a while. It follows the device's clock, but a clock that is wrong for a
/// game or two neither takes nor adds anything: while it is behind, time goes on from the last save, and what has passed only
/// because it was ahead has not passed once it is right again. Times are Unix seconds.
/// </summary>
public sealed class OwnClock : TokenBase
{
    /// <summary>Starts that follow each other so soon count as one.</summary>
    private const int Soon = 60 * 60;

    /// <summary>By how much the device's clock is behind.</summary>
    [JsonProperty("behind")]
    public int Behind { get; private set; }

    /// <summary>How long the game was closed before the last two starts, as far as the clock could be believed.</summary>
    [JsonProperty("away")]
    public List<int> Away { get; private set; } = [];

    /// <summary>For what the player gets now.</summary>
    public static OwnClock Start() => new() { Behind = SaveFacade.UserInfo.ClockBehind };

    /// <returns>By how much the device's clock has fallen further behind; below 0 when it is right again.</returns>
    /// <inheritdoc cref="ILastingEntry.PassTime"/>
    public int Pass(int saved)
    {
        int former = Behind;
        long last = (long)saved + former;
        long earliest = last - Away.Sum(static seconds => (long)seconds);
        Behind = FindBehind(former, saved, earliest);
        int away = (int)((long)SynchronousDateTime.UtcNowTimeStamp + Behind - last);
        if (away < 0)
            Away = [(int)(away + last - earliest)];
        else if (away < Soon && Away.Count > 0)
            Away[^1] += away;
        else if (away > 0)
            Away = [.. Away.TakeLast(1), away];
        return Behind - former;
    }

    /// <param name="former">What it was when the save was written.</param>
    /// <param name="saved">When that was, by the device's clock.</param>
    /// <param name="earliest">From here on the device's clock can be right.</param>
    public static int FindBehind(int former, int saved, long earliest)
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        return now >= earliest ? 0 : now < saved ? saved - now + former : former;
    }
}
