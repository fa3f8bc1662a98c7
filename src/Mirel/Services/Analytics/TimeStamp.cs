namespace Kernova.Analytics;

/// <summary>The clock of reports, in Unix seconds. It never falls behind what earlier runs have reported.</summary>
public interface ITimeStamp
{
    int UtcTimeStamp { get; }

    /// <summary>The server's time at the moment when it came; null before.</summary>
    int? SyncTimeStamp { get; }

    void TrySetTimeStampFromCache(int value);
}

public sealed class TimeStamp : ITimeStamp
{
    private int _currTimeStamp;
    private int _startSeconds;
    private bool _onlineSession;

    public TimeStamp(SignalBus signalBus)
    {
        signalBus.Subscribe<ReceivedReliableDateSignal>(OnReliableDate);
        UpdateTimeStamp(DateTime.UtcNow.ToUnixUtcTimeStamp());
    }

    public int UtcTimeStamp => SecondsSinceStart + _currTimeStamp - _startSeconds;

    public int? SyncTimeStamp => _onlineSession ? _currTimeStamp : null;

    private static int SecondsSinceStart => (int)SynchronousDateTime.RealTime;

    public void TrySetTimeStampFromCache(int value)
    {
        if (!_onlineSession && _currTimeStamp < value)
            UpdateTimeStamp(value);
    }

    public void UpdateTimeStamp(int value) => (_currTimeStamp, _startSeconds) = (value, SecondsSinceStart);

    private void OnReliableDate(ReceivedReliableDateSignal signal)
    {
        UpdateTimeStamp(signal.NetworkTime.ToUnixUtcTimeStamp());
        _onlineSession = true;
    }
}
