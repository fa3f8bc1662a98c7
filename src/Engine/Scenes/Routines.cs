/*
 * Runs step sequences given as iterators, in which each Wait handed out decides when the next step
 * may come. Start takes the first step at once and lists the routine only if that did not finish
 * it. Frame and EndOfFrame go through the same list, step the routines whose wait belongs to their
 * pass and then drop the finished ones. The iterator is disposed when it ends, throws or is
 * stopped.
 */
namespace Engine;

/// <summary>A running sequence of steps; the handle stops it.</summary>
public sealed class Routine : IAwaited
{
    private readonly IEnumerator<Wait> _steps;
    private readonly Component? _owner;
    private Wait _wait;
    /// <summary>
    /// Set anew by every step, on the clock its wait uses: a Seconds wait of 2 begun at Time.Now 10
    /// is due at 12.
    /// </summary>
    private double _due;
    private long _waitsSince;
    private bool _isStepping;

    internal Routine(IEnumerator<Wait> steps, Component? owner)
    {
        _steps = steps;
        _owner = owner;
    }

    public bool IsDone { get; private set; }

    public static implicit operator Wait(Routine routine) => Wait.Until(routine);

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        // A routine may stop itself from within its own step. Its iterator is still executing
        // then, so Step disposes it after MoveNext has returned.
        if (!_isStepping)
            EngineLog.Guard(_steps, static s => s.Dispose());
    }

    internal void StepIfDue(bool endOfFrame)
    {
        if (IsDone || _owner is { IsDestroyed: true } || (_wait.For == Wait.Kind.EndOfFrame) != endOfFrame)
            return;
        try
        {
            // In the frame pass a routine never steps twice in one frame, even if its new wait is
            // over already.
            if (endOfFrame || (Time.Frame > _waitsSince && IsOver(_wait)))
                Step();
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            Stop();
        }
    }

    internal void Step()
    {
        _isStepping = true;
        try
        {
            if (!_steps.MoveNext())
                IsDone = true;
            _wait = _steps.Current;
            _waitsSince = Time.Frame;
            _due = _wait.Time + (_wait.For == Wait.Kind.Seconds ? Time.Now : Time.RealNow);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            IsDone = true;
        }
        _isStepping = false;
        if (IsDone)
            EngineLog.Guard(_steps, static s => s.Dispose());
    }

    private bool IsOver(in Wait wait) => wait.For switch
    {
        Wait.Kind.Seconds => Time.Now >= _due,
        Wait.Kind.RealSeconds => Time.RealNow >= _due,
        Wait.Kind.Condition => ((Func<bool>)wait.Source!)(),
        Wait.Kind.Awaited => ((IAwaited)wait.Source!).IsDone,
        Wait.Kind.Reused => ((IReused)wait.Source!).Use != wait.Use,
        _ => true,
    };
}

/// <summary>All running routines, stepped after the frame callbacks and once more at the end of the frame.</summary>
public sealed class Routines
{
    private readonly List<Routine> _running = [];

    /// <summary>The first step runs at once. Without an owner the routine runs until its end.</summary>
    public Routine Start(IEnumerator<Wait> steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        // Under an inactive or destroyed owner not even the first step runs; the caller gets a
        // handle that is already done.
        if (owner is not null && (owner.IsDestroyed || !owner.Owner.ActiveInTree))
        {
            routine.Stop();
            return routine;
        }
        routine.Step();
        if (!routine.IsDone)
            _running.Add(routine);
        return routine;
    }

    internal void Frame() => Run(endOfFrame: false);

    internal void EndOfFrame() => Run(endOfFrame: true);

    private void Run(bool endOfFrame)
    {
        // Steps may start routines, which are appended and left for a later pass. Removal waits
        // until after the loop so that the indices hold.
        int count = _running.Count;
        for (int i = 0; i < count; i++)
            _running[i].StepIfDue(endOfFrame);
        _running.RemoveAll(static r => r.IsDone);
    }
}
