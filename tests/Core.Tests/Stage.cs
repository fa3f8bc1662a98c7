using Microsoft.Extensions.Time.Testing;

namespace Core.Tests;

/// <summary>A game without a window, and a clock that moves only when told.</summary>
public sealed class Stage : IDisposable
{
    private readonly Game _game = new();
    private readonly FakeTimeProvider _clock = new();

    public Stage()
    {
        Time.Clock = _clock;
        EngineLog.Written += Note;
    }

    public List<string> Reported { get; } = [];

    public List<bool> Completions { get; } = [];

    public void Dispose()
    {
        EngineLog.Written -= Note;
        _game.Dispose();
    }

    /// <summary>Counts the completions of the command and starts it.</summary>
    public T Run<T>(T command) where T : ICommand
    {
        command.AddCompleteHandler(completed => Completions.Add(completed.Success));
        command.Execute();
        return command;
    }

    public void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++)
            _game.Step();
    }

    public void Pass(int milliseconds) => _clock.Advance(TimeSpan.FromMilliseconds(milliseconds));

    /// <summary>Runs on another thread and waits for it.</summary>
    public static void Elsewhere(Action action)
    {
        var thread = new Thread(() => action());
        thread.Start();
        thread.Join();
    }

    private void Note(LogEntry entry) => Reported.Add(entry.Text);
}

/// <summary>Completes when the test says so.</summary>
public sealed class Manual : AbstractProgressCommand
{
    public int Starts { get; private set; }

    protected override void ExecInternal() => Starts++;

    public void Report(float percent) => OnProgress(new ProgressEvent(percent));
}

public sealed class Instant(Action? work = null, bool success = true) : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        work?.Invoke();
        Success = success;
        NotifyComplete();
    }
}

public sealed class BadEnd : AbstractCommand
{
    public bool EndsAtOnce { get; init; }

    public override void NotifyComplete() => throw new IOException();

    protected override void ExecInternal()
    {
        if (EndsAtOnce)
            NotifyComplete();
    }
}

public sealed class Reusable(Action<Reusable>? work = null) : AbstractReusableCommand
{
    protected override void ExecInternal() => work?.Invoke(this);
}

public sealed class Threaded(Action work) : AbstractThreadedCommand
{
    protected override void ThreadFunction()
    {
        work();
        Success = true;
    }
}
