namespace Kernova.Analytics;

/// <summary>
/// Sends the queue in the background, one message at a time, while there is a connection. What has changed is written to
/// the disk before the next message leaves, so that a game that is killed loses nothing and repeats at most that one.
/// While the game counts as offline, it still looks now and then whether this server answers.
/// </summary>
[LogSegment(LogSegment.tracking)]
public sealed class Daemon : RootObject
{
    /// <summary>After so many failed attempts a message is dropped.</summary>
    public const int MAX_REPLIES_COUNT = 5;

    private readonly AnalyticsServiceCommand _serviceCmd = new();
    private bool _isRunning;
    private bool _isOffline;
    private double _nextAttempt;
    private MessageQueue _messages;
    private CacheSaver _saver;
    private IPgrGenerator _pgrGenerator;
    private AnalyticsSettings _settings;

    public static Daemon Create(MessageQueue messages, IPgrGenerator pgrGenerator, CacheSaver saver, AnalyticsSettings settings)
    {
        var owner = new SceneObject("AnalyticsDaemon");
        Game.Current.Scenes.Keep(owner);
        var daemon = owner.Add<Daemon>();
        daemon.Init(messages, pgrGenerator, saver, settings);
        return daemon;
    }

    /// <summary>The connection is gone.</summary>
    public void Pause()
    {
        if (_isOffline)
            return;
        _isOffline = true;
        Rest();
    }

    public void Resume()
    {
        if (_isOffline)
            (_isOffline, _nextAttempt) = (false, 0);
    }

    public void Run()
    {
        _isRunning = true;
        Resume();
        _pgrGenerator.Start();
    }

    /// <summary>The game may end now.</summary>
    public void Stop()
    {
        _isRunning = false;
        _pgrGenerator.Stop();
        // Aborted first, so that the message in flight is back in the queue when that is written.
        if (_serviceCmd.Executing)
            _serviceCmd.Terminate();
        _saver.Save();
    }

    protected override void OnFrame()
    {
        bool isSaved = _saver.SaveChanges();
        if (isSaved && _isRunning && !_serviceCmd.Executing && Time.RealNow >= _nextAttempt && _messages.Pop() is { } message)
            _serviceCmd.SendMessage(message, isTrial: _isOffline, CompleteServiceHandler);
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            Stop();
        else
            Run();
    }

    protected override void OnQuit() => Stop();

    private void Init(MessageQueue messages, IPgrGenerator pgrGenerator, CacheSaver saver, AnalyticsSettings settings)
    {
        (_messages, _pgrGenerator, _saver, _settings) = (messages, pgrGenerator, saver, settings);
        _saver.Load();
        Run();
    }

    private void Rest() => _nextAttempt = Time.RealNow + (_settings.RetryTimeout / 1000.0);

    private void CompleteServiceHandler(ICommand command)
    {
        var message = _serviceCmd.Msg!;
        switch (_serviceCmd.ErrorCode)
        {
            case ErrorCodes.NO_ERROR:
                _messages.Confirm();
                return;
            case ErrorCodes.NO_CONNECTION:
                Pause();
                break;
            case ErrorCodes.TERMINATED:
                break;
            default:
                // Otherwise a server that is down for a minute would cost all that waits.
                Rest();
                message.CountReplays += _isOffline ? 0 : 1;
                break;
        }
        if (message.CountReplays < MAX_REPLIES_COUNT)
            _messages.PutBack();
        else
            _messages.Confirm();
    }
}
