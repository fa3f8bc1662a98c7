namespace Kernova.Analytics;

/// <summary>Reports now and then that the game is being played.</summary>
public interface IPgrGenerator
{
    void Start();

    void Stop();
}

public sealed class PgrGenerator(MessageQueue queue, ISessionInfo info, AnalyticsSettings settings) : IPgrGenerator
{
    private readonly MessageQueue _queue = queue;
    private readonly ISessionInfo _info = info;
    private readonly AnalyticsSettings _settings = settings;
    private ITimer? _pgrTimer;

    public void Start()
    {
        Stop();
        _pgrTimer = Time.Clock.CreateTimer(_ => Loom.QueueOnMainThread(CreatePgr), null, TimeSpan.Zero, TimeSpan.FromMilliseconds(_settings.PageRequestTimeout));
    }

    public void Stop()
    {
        _pgrTimer?.Dispose();
        _pgrTimer = null;
    }

    private void CreatePgr() => _queue.Add(new Pgr(_info, new PageRequestVO { QueueCount = _queue.Count() }).Msg);
}
