using System.Collections;

namespace Kernova.Commands;

/// <summary>
/// Runs its children one after another. Its <see cref="Success"/> is that of the child that completed last. Once
/// complete, it can be filled and executed again. Walking it walks the children still to come.
/// </summary>
public class QueueCommand : AbstractProgressCommand, IEnumerable<ICommand>
{
    private readonly List<ICommand> _queue = [];
    private readonly string? _name;
    private readonly CommandFailBehaviour _failBehaviour;
    private Action<QueueCommand>? _commandCompleteEvent;
    private bool _success;
    private int _total;
    private int _stepsAsked;

    public QueueCommand(string? name, CommandFailBehaviour failBehaviour = CommandFailBehaviour.Continue)
    {
        _name = name;
        _failBehaviour = failBehaviour;
    }

    public QueueCommand(params ICommand[] commands) : this((string?)null) => _queue.AddRange(commands);

    /// <summary>What a failed child does to the queue.</summary>
    public enum CommandFailBehaviour
    {
        Terminate,
        Continue,
    }

    public ICommand? CompletedCommand { get; private set; }

    public ICommand? RunningCommand { get; private protected set; }

    public override bool Success => _success;

    private protected int PendingCount => _queue.Count;

    public virtual void Add(ICommand command)
    {
        _queue.Add(command);
        if (Executing)
            _total++;
        Complete = false;
    }

    public void AddList(IEnumerable<ICommand> commands)
    {
        foreach (var command in commands)
            Add(command);
    }

    public bool IsContains(ICommand cmd) => _queue.Contains(cmd);

    /// <summary>Takes out and terminates a child that has not started yet.</summary>
    public bool RemoveCommand(ICommand cmd)
    {
        if (!_queue.Remove(cmd))
            return false;
        _total--;
        cmd.Terminate();
        return true;
    }

    /// <summary>The handler is called after each child, before the next one starts.</summary>
    public void AddCommandCompleteHandler(Action<QueueCommand> handler) => AddHandler(ref _commandCompleteEvent, handler);

    public virtual IEnumerator<ICommand> GetEnumerator() => _queue.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Drops the children still to come and ends the running one.</summary>
    public override void Terminate()
    {
        int run = RunNumber;
        Complete = false;
        _queue.Clear();
        RunningCommand?.Terminate();
        if (run == RunNumber)
            NotifyComplete();
    }

    public override void NotifyComplete()
    {
        _commandCompleteEvent = null;
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        _total = _queue.Count;
        _success = false;
        CompletedCommand = null;
        RunningCommand = null;
        Run();
    }

    /// <summary>
    /// Goes on when no child runs. Children that complete at once come back here while the loop below still runs;
    /// it then takes the next step for them, so that the stack does not grow with their number.
    /// </summary>
    protected virtual void Run()
    {
        if (Interlocked.Increment(ref _stepsAsked) > 1)
            return;
        try
        {
            do
                Step();
            while (Interlocked.Decrement(ref _stepsAsked) > 0);
        }
        catch
        {
            _stepsAsked = 0;
            throw;
        }
    }

    protected virtual void OnCommandComplete(ICommand cmd)
    {
        int run = RunNumber;
        _success = cmd.Success;
        CompletedCommand = cmd;
        RunningCommand = null;
        CallHandlers(_commandCompleteEvent, this, "CommandCompleteEvent");
        if (!Executing || run != RunNumber)
            return;
        if (_success || _failBehaviour == CommandFailBehaviour.Continue)
            Run();
        else
            Terminate();
    }

    protected override string GetLogName() => _name is null ? base.GetLogName() : $"{base.GetLogName()} {_name} ";

    private protected ICommand TakeNext()
    {
        var next = _queue[0];
        _queue.RemoveAt(0);
        return next;
    }

    private protected void ClearPending() => _queue.Clear();

    /// <summary>Starts a child. What it tells after the queue has started anew is not heard.</summary>
    private protected void Start(ICommand child)
    {
        int run = RunNumber;
        RunningCommand = child;
        child.ExecuteThen(completed =>
        {
            if (run == RunNumber)
                OnCommandComplete(completed);
        });
    }

    private void Step()
    {
        if (!Executing || RunningCommand is not null)
            return;
        OnProgress(new ProgressEvent(_total == 0 ? ProgressEvent.MAX_PERCENT : (_total - _queue.Count) * ProgressEvent.MAX_PERCENT / _total));
        if (_queue.Count > 0)
            Start(TakeNext());
        else
            NotifyComplete();
    }
}
