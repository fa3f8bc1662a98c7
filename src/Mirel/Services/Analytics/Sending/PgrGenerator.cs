/*
 * Queues a pgr message at once on Start and then at each interval until Stop; the timer only hands
 * the work to the main thread.
 */
namespace Kernova.Analytics;

/// <summary>Reports now and then that the game is being played.</summary>
public interface IPgrGenerator
{
    void Start();

    void Stop();
}

public sealed class PgrGenerator(MessageQueue queue, ISessionInfo info, AnalyticsSettings settings) : IPgrGenerator
{
    private ITimer? _pgrTimer;

    public void Start()
    {
        // The Daemon starts it again after each pause; this leaves one timer.
        Stop();
        _pgrTimer = Time.Clock.CreateTimer(_ => Loom.QueueOnMainThread(CreatePgr), null, TimeSpan.Zero, TimeSpan.FromMilliseconds(settings.PageRequestTimeout));
    }

    public void Stop()
    {
        _pgrTimer?.Dispose();
        _pgrTimer = null;
    }

    private void CreatePgr() => queue.Add(new Pgr(info, new PageRequestVO { QueueCount = queue.Count() }).Msg);
}
