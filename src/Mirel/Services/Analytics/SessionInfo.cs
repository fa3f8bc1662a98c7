/*
 * Keeps the session number, which CacheSaver.Load restores from the file before it calls
 * IncrementSessionNumber; without a file the first session is therefore number 1.
 */
using System.Globalization;

namespace Kernova.Analytics;

public interface ISessionInfo
{
    ITimeStamp TimeStamp { get; }

    /// <summary>Counts the starts of the game on this device.</summary>
    int SessionNumber { get; set; }

    void IncrementSessionNumber();
}

public sealed class SessionInfo(ITimeStamp timeStamp) : ISessionInfo
{
    public ITimeStamp TimeStamp { get; } = timeStamp;

    public int SessionNumber { get; set; }

    public void IncrementSessionNumber()
    {
        SessionNumber++;
        BugTrack.AddGameMeta(nameof(SessionNumber), SessionNumber.ToString(CultureInfo.InvariantCulture));
    }
}
