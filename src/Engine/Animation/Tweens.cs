using System.Numerics;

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

    public Action? Stepped { get; set; }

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
        (_target, Owner, Curve, Stepped, Completed) = (TweenTarget.Nothing, null, null, null, null);
    }

    /// <summary>Moves on by this frame's time; started in this frame, it only shows its first value.</summary>
    public void Advance(Tweens tweens)
    {
        if (Owner is { IsDestroyed: true } || _target is IMortal { IsDestroyed: true })
        {
            Finish();
            return;
        }
        if (_frame != Time.Frame)
            _time += IsReal ? Time.RealDelta : Time.Delta;
        double time = _time - Delay;
        if (time < -Hair)
            return;
        if (!_hasStarted)
            TakeStart();
        bool ends = time >= _seconds - Hair;
        float progress = ends ? 1 : (float)Math.Max(0, time / _seconds);
        progress = Curve is { HasKeys: true } curve ? curve.At(progress) : Ease.At(progress);
        int use = Use;
        _kind.Write(_target, progress == 1 ? _to : From + (_to - From) * progress);
        if (Use == use)
            Stepped?.Invoke();
        if (!ends || Use != use)
            return;
        var completed = Completed;
        Finish();
        if (completed is not null)
            tweens.Complete(completed, Math.Max(0, time - _seconds));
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
    private readonly List<TweenRun> _running = [];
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
            var run = _running[i];
            if (!run.IsRunning)
                continue;
            try
            {
                run.Advance(this);
            }
            catch (Exception e)
            {
                EngineLog.Exception(e);
                run.Finish();
            }
        }
        int kept = 0;
        for (int i = 0; i < _running.Count; i++)
        {
            var run = _running[i];
            if (run.IsRunning)
                _running[kept++] = run;
            else
                _spare.Push(run);
        }
        _running.RemoveRange(kept, _running.Count - kept);
    }

    public void Complete(Action completed, double left)
    {
        _head = left;
        try
        {
            completed();
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
        }
        _head = 0;
    }

    public void Cancel(SceneObject owner)
    {
        foreach (var run in _running)
        {
            if (run.Owner == owner)
                run.Finish();
        }
    }

    public bool Has(SceneObject owner)
    {
        foreach (var run in _running)
        {
            if (run.Owner == owner)
                return true;
        }
        return false;
    }
}
