using System.Globalization;
using System.Text;

namespace Kernova.Commands;

/// <summary>
/// Base of all commands. <see cref="ExecInternal"/> does the work and ends it by <see cref="NotifySuccess"/>,
/// <see cref="NotifyComplete"/> or <see cref="Terminate"/>, at once or later, from any thread. What it throws ends the
/// command as failed and is reported.
/// </summary>
public abstract class AbstractCommand : ToStringWithFlags, ICommand
{
    private static readonly List<ICommand> Cache = [];

    private Action<ICommand>? _completeEvent;
    private ITimer? _timer;
    private long _startTime;

    public virtual bool Success { get; set; }

    public bool Complete { get; set; }

    public bool Executing { get; set; }

    /// <summary>In milliseconds; 0 is none.</summary>
    public uint TimeOut { get; set; }

    /// <summary>Seconds from start to completion.</summary>
    public float ExecuteTime { get; set; }

    public bool MuteVerboseLog { get; set; }

    /// <summary>Holds a routine until the command is complete.</summary>
    public Wait Wait => Engine.Wait.Until(() => Complete);

    /// <summary>Counts the starts, so that what an earlier run left behind cannot touch a later one.</summary>
    protected int RunNumber { get; private set; }

    protected override EToString DefaultToStringFlags => base.DefaultToStringFlags.Set(EToString.IncludeType);

    public static string RunningCommandsNames()
    {
        lock (Cache)
            return "{" + string.Join(", ", Cache.Select(command => command.GetType().Name)) + "}";
    }

    public void AddCompleteHandler(Action<ICommand> completeHandler) => AddHandler(ref _completeEvent, completeHandler);

    public void Execute()
    {
        if (Executing || Complete)
            return;
        int run = ++RunNumber;
        try
        {
            _startTime = Time.Clock.GetTimestamp();
            if (!MuteVerboseLog)
                LogVerbose("Start Execute at", Time.RealNow.ToString("N3", CultureInfo.InvariantCulture));
            Executing = true;
            lock (Cache)
            {
                if (!Cache.Contains(this))
                    Cache.Add(this);
            }
            ExecInternal();
            if (TimeOut != 0 && Executing && run == RunNumber)
                StartTimout();
        }
        catch (Exception e)
        {
            if (run == RunNumber)
            {
                Success = false;
                if (Executing)
                    TerminateSafe();
            }
            NotifyExeptionToCrashReport(e, "Command execute exception:" + e.Message);
        }
    }

    /// <summary>The work.</summary>
    protected abstract void ExecInternal();

    /// <summary>Ends the command with its current <see cref="Success"/>.</summary>
    public virtual void Terminate() => TerminateSafe();

    /// <summary>Ends the command even if its own completion fails. Whoever waits for it hears of the end either way.</summary>
    public virtual void TerminateSafe()
    {
        try
        {
            NotifyComplete();
        }
        catch (Exception e)
        {
            NotifyExeptionToCrashReport(e, "Command NotifyComplete exception");
            Finish();
        }
    }

    public virtual void NotifySuccess()
    {
        Success = true;
        TerminateSafe();
    }

    public virtual void NotifyComplete() => Finish();

    private void Finish()
    {
        Executing = false;
        if (Complete)
            return;
        lock (Cache)
            Cache.Remove(this);
        Complete = true;
        StopTimout();
        long end = Time.Clock.GetTimestamp();
        ExecuteTime = (float)Time.Clock.GetElapsedTime(_startTime, end).TotalSeconds;
        try
        {
            CompleteWithTime(ExecuteTime);
        }
        catch (Exception e)
        {
            NotifyExeptionToCrashReport(e, "Command NotifyComplete exception");
        }
        CallHandlers(Interlocked.Exchange(ref _completeEvent, null), this, "completeEvent");
        if (!MuteVerboseLog)
        {
            LogVerbose("Completed, executeTime =", (int)Math.Round(ExecuteTime * 1000),
                "ms completeEventTime =", (int)Math.Round(Time.Clock.GetElapsedTime(end).TotalMilliseconds) + "ms");
        }
    }

    /// <summary>For reporting how long the command took.</summary>
    protected virtual void CompleteWithTime(float time) { }

    /// <summary>Back to new.</summary>
    public virtual void Reset()
    {
        Complete = false;
        Executing = false;
        Success = false;
    }

    /// <summary>Starts a running command anew. A complete one stays complete.</summary>
    public virtual void Retry()
    {
        Executing = false;
        Execute();
    }

    protected void StartTimout()
    {
        StopTimout();
        var due = TimeSpan.FromMilliseconds(TimeOut);
        _timer = Time.Clock.CreateTimer(TimeoutHandler, RunNumber, due, Timeout.InfiniteTimeSpan);
    }

    protected void StopTimout() => Interlocked.Exchange(ref _timer, null)?.Dispose();

    /// <summary>
    /// Runs one part of the work and then goes on with the next, unless the command has ended or started anew meanwhile.
    /// What goes wrong there ends the command.
    /// </summary>
    protected void RunThen<T>(T part, Action<T> next) where T : ICommand
    {
        int run = RunNumber;
        part.ExecuteThen(_ =>
        {
            if (!Executing || run != RunNumber)
                return;
            try
            {
                next(part);
            }
            catch (Exception e)
            {
                Success = false;
                TerminateSafe();
                NotifyExeptionToCrashReport(e, "Command execute exception:" + e.Message);
            }
        });
    }

    /// <summary>For answers that may come late or twice: starts the command anew if it still waits for this one.</summary>
    protected Action RetryOnce()
    {
        int run = RunNumber;
        return () =>
        {
            if (Executing && run == RunNumber)
                Retry();
        };
    }

    /// <summary>Grants the command its whole time again.</summary>
    protected void ResetTimout() => _timer?.Change(TimeSpan.FromMilliseconds(TimeOut), Timeout.InfiniteTimeSpan);

    /// <summary>Comes on a pool thread with the number of the run that has lasted too long.</summary>
    protected virtual void TimeoutHandler(object? state) => Loom.QueueOnMainThread(() =>
    {
        if (!Executing || !Equals(state, RunNumber))
            return;
        LogWarning("Execution time has expired");
        Terminate();
    });

    protected virtual string GetLogName() => GetType().Name;

    protected string GetLogString(params object?[] obj)
    {
        var text = new StringBuilder(GetLogName()).Append(':');
        foreach (object? part in obj)
            text.Append(' ').Append(part);
        return text.ToString();
    }

    [LogHide]
    protected virtual void LogVerbose(params object?[] obj)
    {
        if (!MuteVerboseLog)
            Log.Verbose(GetLogString(obj));
    }

    [LogHide]
    protected void LogDebug(params object?[] obj) => Log.Debug(GetLogString(obj));

    [LogHide]
    protected void LogInfo(params object?[] obj) => Log.Info(GetLogString(obj));

    [LogHide]
    protected void LogWarning(params object?[] obj) => Log.Warning(GetLogString(obj));

    [LogHide]
    protected void LogError(params object?[] obj) => Log.Error(GetLogString(obj));

    [LogHide]
    protected virtual void NotifyToCrashReport(string message) =>
        BugTrack.NotifyError(BugData.Get(this).Add(message + "\ninfo=" + GetInfoToCrashReport()));

    [LogHide]
    protected virtual void NotifyExeptionToCrashReport(Exception e, string message) =>
        BugTrack.NotifyException(e, GetType(), message + "\ninfo=" + GetInfoToCrashReport());

    /// <summary>What the command's bug reports tell besides the message.</summary>
    protected virtual string GetInfoToCrashReport() => GetLogName();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Success), Success, flags)
        .AppendProperty(nameof(Complete), Complete, flags)
        .AppendProperty(nameof(Executing), Executing, flags)
        .AppendProperty(nameof(TimeOut), TimeOut, flags)
        .ToString();

    private protected static void AddHandler<T>(ref Action<T>? handlers, Action<T> handler)
    {
        Action<T>? before;
        do
            before = handlers;
        while (Interlocked.CompareExchange(ref handlers, before + handler, before) != before);
    }

    /// <summary>Calls each on its own: one that throws is reported and keeps nothing from the others.</summary>
    private protected void CallHandlers<T>(Action<T>? handlers, T argument, string eventName)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(argument);
            }
            catch (Exception e)
            {
                Log.ErrorThreadSafe($"Exception in {GetType().Name} {eventName}: {e}");
            }
        }
    }
}
