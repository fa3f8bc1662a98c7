namespace Kernova.Analytics;

/// <summary>
/// Sends the queue in the background, one message at a time, while there is a connection. What has changed is written to
/// the disk before the next message leaves, so that a game that is killed loses nothing and repeats at most that one.
/// </summary>
public sealed class Daemon : RootObject
{
    /// <summary>After so many failed attempts a message is dropped.</summary>
    public const int MAX_REPLIES_COUNT = 5;

    private readonly AnalyticsServiceCommand _serviceCmd = new();
    private bool _isSessionActive;
    private MessageQueue _messages;
    private CacheSaver _saver;
    private IPgrGenerator _pgrGenerator;

    public static Daemon Create(MessageQueue messages, IPgrGenerator pgrGenerator, CacheSaver saver)
    {
        var owner = new SceneObject("AnalyticsDaemon");
        Game.Current.Scenes.Keep(owner);
        var daemon = owner.Add<Daemon>();
        daemon.Init(messages, pgrGenerator, saver);
        return daemon;
    }

    /// <summary>The connection is gone.</summary>
    public void Pause() => _isSessionActive = false;

    public void Resume() => _isSessionActive = true;

    public void Run()
    {
        _isSessionActive = true;
        _pgrGenerator.Start();
    }

    /// <summary>The game may end now.</summary>
    public void Stop()
    {
        _isSessionActive = false;
        _pgrGenerator.Stop();
        // Aborted first, so that the message in flight is back in the queue when that is written.
        if (_serviceCmd.Executing)
            _serviceCmd.Terminate();
        _saver.Save();
    }

    protected override void OnFrame()
    {
        _saver.SaveChanges();
        if (_isSessionActive && !_serviceCmd.Executing && _messages.Pop() is { } message)
            _serviceCmd.SendMessage(message, CompleteServiceHandler);
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            Stop();
        else
            Run();
    }

    protected override void OnQuit() => Stop();

    private void Init(MessageQueue messages, IPgrGenerator pgrGenerator, CacheSaver saver)
    {
        (_messages, _pgrGenerator, _saver) = (messages, pgrGenerator, saver);
        _saver.Load();
        Run();
    }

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
                message.CountReplays++;
                break;
        }
        if (message.CountReplays < MAX_REPLIES_COUNT)
            _messages.PutBack();
        else
            _messages.Confirm();
    }
}
