namespace Engine;

/// <summary>One use of a pooled tween. <see cref="Use"/> changes when it ends, which makes old handles harmless.</summary>
internal sealed class TweenRun : IReused
{
    // Sums of frame times miss round numbers by a hair; a tween must not cost a frame more for it.
    private const double Hair = 1e-4;

    private TweenTarget _kind = TweenTarget.Nothing;
    private object _target = TweenTarget.Nothing;
    private Vector4 _to;
    private float _seconds;
    private double _time;
    private bool _hasStarted;
    private long _frame;

    public int Use { get; private set; } = 1;

    public bool IsRunning { get; private set; }

    public SceneObject? Owner { get; private set; }

    public Vector4 From { get; set; }

    public float Delay { get; set; }

    public Ease Ease { get; set; }

    public Curve? Curve { get; set; }

    public bool IsReal { get; set; }

    public bool IsRelative { get; set; }

    public bool TurnsShortWay { get; set; }

    public Action? Completed { get; set; }

    public void Begin(TweenTarget kind, object target, SceneObject? owner, Vector4 to, float seconds, double head)
    {
        (_kind, _target, Owner, _to, _seconds, _time) = (kind, target, owner, to, seconds, head);
        (From, Delay, Ease, Curve, IsReal, IsRelative, TurnsShortWay) = (default, 0, Ease.Linear, null, false, false, false);
        _hasStarted = false;
        _frame = Time.Frame;
        IsRunning = true;
    }

    public void Finish()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Use++;
        (_target, Owner, Curve, Completed) = (TweenTarget.Nothing, null, null, null);
    }

    /// <summary>Moves on by this frame's time; started in this frame, it only shows its first value. What throws ends.</summary>
    /// <param name="left">What of the frame's time it no longer needed.</param>
    /// <returns>Whom to call now that it has arrived.</returns>
    public Action? Advance(out double left)
    {
        left = 0;
        try
        {
            return IsRunning ? Move(out left) : null;
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            Finish();
            return null;
        }
    }

    /// <summary>One that follows another shows at once how far it has come in what was left of the frame.</summary>
    public void GoOn()
    {
        if (IsRunning && _time > Delay && _time - Delay < _seconds - Hair)
            Advance(out _);
    }

    private Action? Move(out double left)
    {
        left = 0;
        if (Owner is { IsDestroyed: true } || _target is IMortal { IsDestroyed: true })
        {
            Finish();
            return null;
        }
        if (_frame != Time.Frame)
            _time += IsReal ? Time.RealDelta : Time.Delta;
        double time = _time - Delay;
        if (time < -Hair)
            return null;
        if (!_hasStarted)
            TakeStart();
        bool ends = time >= _seconds - Hair;
        float progress = ends ? 1 : (float)Math.Max(0, time / _seconds);
        progress = Curve is { HasKeys: true } curve ? curve.At(progress) : Ease.At(progress);
        int use = Use;
        _kind.Write(_target, progress == 1 ? _to : From + (_to - From) * progress);
        if (!ends || Use != use)
            return null;
        left = Math.Max(0, time - _seconds);
        var completed = Completed;
        Finish();
        return completed;
    }

    private void TakeStart()
    {
        _hasStarted = true;
        if (_kind != TweenTarget.Callback)
            From = _kind.Read(_target);
        if (IsRelative)
            _to += From;
        if (TurnsShortWay)
            From = new(_to.X - MathF.IEEERemainder(_to.X - From.X, 360));
    }
}

/// <summary>All running tweens, moved once a frame between the frame callbacks and the routines.</summary>
internal sealed class Tweens
{
    private readonly List<TweenRun?> _running = [];
    private readonly Stack<TweenRun> _spare = new();
    private double _head;

    public TweenRun Start(TweenTarget kind, object target, SceneObject? owner, Vector4 to, float seconds)
    {
        if (!_spare.TryPop(out var run))
            run = new TweenRun();
        run.Begin(kind, target, owner, to, seconds, _head);
        _running.Add(run);
        return run;
    }

    public void Frame()
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            if (_running[i] is { } run)
                Advance(run, i);
        }
        int kept = 0;
        for (int i = 0; i < _running.Count; i++)
        {
            if (_running[i] is { } run)
                _running[kept++] = run;
        }
        _running.RemoveRange(kept, _running.Count - kept);
    }

    private void Advance(TweenRun run, int place)
    {
        var completed = run.Advance(out double left);
        if (run.IsRunning)
            return;
        // Free before the completion, which often starts the next one.
        _running[place] = null;
        _spare.Push(run);
        if (completed is null)
            return;
        int next = _running.Count;
        _head = left;
        EngineLog.Guard(completed);
        _head = 0;
        for (; left > 0 && next < _running.Count; next++)
            _running[next]?.GoOn();
    }

    public void Cancel(SceneObject owner)
    {
        foreach (var run in _running)
        {
            if (run?.Owner == owner)
                run?.Finish();
        }
    }

    public bool Has(SceneObject owner)
    {
        foreach (var run in _running)
        {
            if (run?.Owner == owner)
                return true;
        }
        return false;
    }
}
