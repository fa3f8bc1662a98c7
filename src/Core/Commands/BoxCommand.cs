namespace Kernova.Commands;

/// <summary>
/// Runs its children side by side and completes when all have, whatever their results. Its own <c>Success</c> stays
/// false: the children tell. Its progress is the average of those that report any.
/// </summary>
public class BoxCommand(params ICommand[] commands) : AbstractProgressCommand
{
    private readonly List<ICommand> _queue = [.. commands];
    private readonly Dictionary<ICommand, float> _progressMap = [];
    private Action<BoxCommand>? _commandCompleteEvent;

    public int QueueCount => _queue.Count;

    public ICommand? CompletedCommand { get; private set; }

    public void Add(ICommand command) => _queue.Add(command);

    public void AddList(IEnumerable<ICommand> commands) => _queue.AddRange(commands);

    /// <summary>The handler is called after each child.</summary>
    public void AddCommandCompleteHandler(Action<BoxCommand> handler) => AddHandler(ref _commandCompleteEvent, handler);

    public override void NotifyComplete()
    {
        _progressMap.Clear();
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        int run = RunNumber;
        ICommand[] children = [.. _queue];
        int left = children.Length;
        _progressMap.Clear();
        foreach (var child in children.OfType<IProgressCommand>())
            _progressMap[child] = 0;
        if (left == 0)
            NotifyComplete();

        foreach (var child in children)
        {
            (child as IProgressCommand)?.AddProgressHandler(evt =>
            {
                if (run == RunNumber)
                    ReportProgress(child, evt.Progress);
            });
            child.ExecuteThen(completed =>
            {
                if (run != RunNumber)
                    return;
                left--;
                ReportProgress(completed, ProgressEvent.MAX_PERCENT);
                CompletedCommand = completed;
                CallHandlers(_commandCompleteEvent, this, "CommandCompleteEvent");
                if (left == 0)
                    NotifyComplete();
            });
        }
    }

    private void ReportProgress(ICommand child, float percent)
    {
        if (_progressMap.ContainsKey(child))
            _progressMap[child] = percent;
        OnProgress(new ProgressEvent(_progressMap.Values.Sum() / Math.Max(1, _progressMap.Count)));
    }
}
