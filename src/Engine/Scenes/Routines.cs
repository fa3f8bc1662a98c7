namespace Engine;

/// <summary>A running sequence of steps; the handle stops it.</summary>
public sealed class Routine : IAwaited
{
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private double _due;

    internal Routine(IEnumerator<Wait> steps, Component? owner)
    {
        _steps = steps;
        Owner = owner;
    }

    internal Component? Owner { get; }

    public bool IsDone { get; private set; }

    internal bool WaitsForEndOfFrame => _wait.For == Wait.Kind.EndOfFrame;

    public static implicit operator Wait(Routine routine) => Wait.Until(routine);

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        EngineLog.Guard(_steps.Dispose);
    }

    internal bool IsDue => _wait.For switch
    {
        Wait.Kind.Seconds => Time.Now >= _due,
        Wait.Kind.RealSeconds => Time.RealNow >= _due,
        Wait.Kind.Condition => ((Func<bool>)_wait.Source!)(),
        Wait.Kind.Awaited => ((IAwaited)_wait.Source!).IsDone,
        Wait.Kind.Reused => ((IReused)_wait.Source!).Use != _wait.Use,
        _ => true,
    };

    internal void Step()
    {
        try
        {
            if (!_steps.MoveNext())
            {
                Stop();
                return;
            }
            _wait = _steps.Current;
            _due = _wait.For switch
            {
                Wait.Kind.Seconds => Time.Now + _wait.Time,
                Wait.Kind.RealSeconds => Time.RealNow + _wait.Time,
                _ => 0,
            };
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            Stop();
        }
    }
}

/// <summary>All running routines, stepped after the frame callbacks and once more at the end of the frame.</summary>
public sealed class Routines
{
    private readonly List<Routine> _running = [];

    /// <summary>The first step runs at once. With an owner that does not run, nothing starts.</summary>
    public Routine Start(IEnumerator<Wait> steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        if (owner is { Owner.ActiveInTree: false })
        {
            routine.Stop();
            return routine;
        }
        routine.Step();
        if (!routine.IsDone)
            _running.Add(routine);
        return routine;
    }

    public void StopAll(Component owner)
    {
        foreach (var routine in _running.ToArray())
        {
            if (routine.Owner == owner)
                routine.Stop();
        }
    }

    internal void Frame() => Run(endOfFrame: false);

    internal void EndOfFrame() => Run(endOfFrame: true);

    private void Run(bool endOfFrame)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            var routine = _running[i];
            if (!routine.IsDone && routine.WaitsForEndOfFrame == endOfFrame && routine.IsDue)
                routine.Step();
        }
        _running.RemoveAll(static r => r.IsDone);
    }
}
