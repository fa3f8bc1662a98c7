namespace Kernova.Commands;

/// <summary>
/// A queue behind a loading bar: each child moves the bar within its share, and between two children a frame passes. It comes
/// at once and is only drawn when the screen is due.
/// </summary>
public class ProgressQueueCommand : QueueCommand
{
    private readonly Dictionary<IProgressCommand, ProgressSettings> _settingsMap = [];
    private ITimer? _fakeTimer;
    private int _runningFakeStep;
    private float _runningPercent;
    private float _runningProgress;
    private float _totalProgress;

    public ProgressQueueCommand(string? name = null, CommandFailBehaviour failBehaviour = CommandFailBehaviour.Continue)
        : base(name, failBehaviour)
    {
    }

    public ProgressQueueCommand(params ICommand[] commands) => AddList(commands);

    public float Progress => _totalProgress + _runningProgress;

    public void AddProgress(IProgressCommand cmd, ProgressSettings? settings = null)
    {
        if (_settingsMap.TryAdd(cmd, settings ?? new ProgressSettings()))
            Add(cmd);
    }

    public override void Add(ICommand command)
    {
        if (command is not IProgressCommand)
            throw new ArgumentException("In ProgressQueue must add only IProgressCommand!");
        base.Add(command);
    }

    /// <summary>Forgets the children still to come.</summary>
    public void CleanUp()
    {
        StopFakeTimer();
        _settingsMap.Clear();
        ClearPending();
    }

    public void StopFakeTimer() => Interlocked.Exchange(ref _fakeTimer, null)?.Dispose();

    public override void NotifyComplete()
    {
        CleanUp();
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        StopFakeTimer();
        (_totalProgress, _runningProgress) = (0, 0);
        SharePercents();
        ReportProgress(new ProgressEvent(0));
        base.ExecInternal();
    }

    protected override void Run()
    {
        if (!Executing || RunningCommand is not null)
            return;
        while (PendingCount > 0)
        {
            var child = (IProgressCommand)TakeNext();
            var settings = _settingsMap.GetValueOrDefault(child) ?? new ProgressSettings();
            _runningPercent = Math.Max(0, settings.Percents);
            if (!child.Complete)
            {
                Start(child, settings);
                return;
            }
            _totalProgress += _runningPercent;
            _settingsMap.Remove(child);
        }
        NotifyComplete();
    }

    protected override void OnCommandComplete(ICommand cmd)
    {
        StopFakeTimer();
        _totalProgress += _runningPercent;
        _runningProgress = 0;
        _settingsMap.Remove((IProgressCommand)cmd);
        ReportProgress(new ProgressEvent(0));

        int run = RunNumber;
        Game.Current?.Hurry();
        Loom.CallInNextFrame(() =>
        {
            if (run == RunNumber)
                base.OnCommandComplete(cmd);
        });
    }

    protected virtual void OnFakeTimer(object? state) => Loom.QueueOnMainThread(() =>
    {
        if (_fakeTimer is null)
            return;
        if (_runningPercent > _runningProgress)
        {
            _runningProgress = Math.Min(_runningProgress + _runningFakeStep, _runningPercent);
            ReportProgress(new ProgressEvent(0));
        }
        else
        {
            StopFakeTimer();
        }
    });

    private void Start(IProgressCommand child, ProgressSettings settings)
    {
        if (settings.IsFake)
        {
            _runningFakeStep = settings.FakeStep;
            var period = TimeSpan.FromMilliseconds(settings.FakeTime);
            _fakeTimer ??= Time.Clock.CreateTimer(OnFakeTimer, null, period, period);
        }
        else
        {
            int run = RunNumber;
            child.AddProgressHandler(evt =>
            {
                if (run != RunNumber || child != RunningCommand)
                    return;
                _runningProgress = Math.Min(evt.Progress, ProgressEvent.MAX_PERCENT) * _runningPercent / ProgressEvent.MAX_PERCENT;
                ReportProgress(evt);
            });
        }
        base.Start(child);
        // Many are done in the next frame.
        Game.Current?.Hurry();
    }

    /// <summary>The event goes on to the listeners with the progress of the whole queue.</summary>
    private void ReportProgress(ProgressEvent evt)
    {
        evt.Progress = Progress;
        OnProgress(evt);
    }

    /// <summary>Children without a share of their own divide what the others leave.</summary>
    private void SharePercents()
    {
        float busy = 0;
        var free = new List<ProgressSettings>();
        foreach (var child in this.Cast<IProgressCommand>())
        {
            if (!_settingsMap.TryGetValue(child, out var settings))
                _settingsMap[child] = settings = new ProgressSettings();
            if (settings.Percents == ProgressSettings.FAKE_PROGRESS)
                free.Add(settings);
            else
                busy += settings.Percents;
        }
        float left = ProgressEvent.MAX_PERCENT - busy;
        if (left <= 0 || free.Count == 0)
            return;
        float share = left / free.Count;
        foreach (var settings in free)
            settings.Percents = share;
        free[^1].Percents += Math.Max(0, left - share * free.Count);
    }
}
