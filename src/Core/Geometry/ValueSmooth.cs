namespace Kernova.Utils.Math;

/// <summary>
/// A value that follows its target like a damped spring. Near enough it snaps onto the target and calls
/// <see cref="OnComplete"/>, which still sees the state before the snap.
/// </summary>
public class ValueSmooth<TValue>
{
    private TValue _target;
    private TValue _current;
    private TValue _speed = mathProvider.Zero;
    private float _timeout;
    private float _epsilon = 0.00001f;
    private readonly TValue _maxSpeed = mathProvider.MaxValue;

    public Action? OnComplete;
    public bool IsPaused;

    public ValueSmooth() : this(mathProvider.Zero, mathProvider.Zero)
    {
    }

    public ValueSmooth(TValue current, TValue target)
    {
        IsFinished = IsSmallEnough(mathProvider.Subtract(current, target));
        _target = target;
        _current = IsFinished ? target : current;
    }

    public ValueSmooth(TValue current, TValue target, float timeout, float epsilon) : this(current, target)
    {
        _timeout = timeout;
        _epsilon = epsilon;
    }

    protected static MathProvider<TValue> mathProvider => MathProvider<TValue>.Shared;

    protected float inertiaThreshold { get; private set; }

    protected float inertiaPower { get; private set; }

    /// <summary>The value rests on its target.</summary>
    public bool IsFinished { get; protected set; }

    /// <summary>About how many seconds the way takes.</summary>
    public float Timeout
    {
        get => _timeout;
        set => _timeout = MathF.Abs(value);
    }

    /// <summary>Distances and speeds below this count as none.</summary>
    public float Epsilon
    {
        get => _epsilon;
        set => _epsilon = MathF.Abs(value);
    }

    public virtual TValue Target
    {
        get => _target;
        set
        {
            _target = value;
            CheckFinish();
        }
    }

    public virtual TValue Current
    {
        get => _current;
        set
        {
            _current = value;
            CheckFinish();
        }
    }

    public virtual TValue Speed
    {
        get => _speed;
        set
        {
            _speed = value;
            CheckFinish();
        }
    }

    /// <summary>Pushes up to the threshold are ignored; stronger ones are multiplied by the power.</summary>
    public void SetInertia(float threshold, float power)
    {
        inertiaThreshold = threshold;
        inertiaPower = power;
    }

    public void AddToTarget(TValue delta) => Target = mathProvider.Add(Target, delta);

    public void AddInertia(TValue delta)
    {
        if (mathProvider.Extent(delta) > inertiaThreshold)
            AddToTarget(mathProvider.Scale(delta, inertiaPower));
    }

    public void Update(float dt)
    {
        if (IsFinished || IsPaused)
            return;
        _current = mathProvider.SmoothDampWithOvershoot(_current, _target, ref _speed, _timeout, _maxSpeed, dt);
        if (HasFinished())
            Finish(executeCallback: true);
    }

    /// <summary>Jumps there. The next update finishes the value and calls back.</summary>
    public void InstantTo(TValue final)
    {
        Target = final;
        Current = final;
        _speed = mathProvider.Zero;
        IsFinished = false;
    }

    /// <summary>Jumps there and finishes. It calls back twice when the new target already counts as reached.</summary>
    public void FinishAt(TValue final)
    {
        Target = final;
        Finish(executeCallback: true);
    }

    public void Finish(bool executeCallback)
    {
        if (!IsPaused && executeCallback)
            OnComplete?.Invoke();
        _current = _target;
        _speed = mathProvider.Zero;
        IsFinished = true;
    }

    public bool IsApproximatelyEqual(TValue v1, TValue v2) => IsSmallEnough(mathProvider.Subtract(v1, v2));

    private void CheckFinish()
    {
        bool arrived = HasFinished();
        if (IsFinished)
            IsFinished = arrived;
        else if (arrived)
            Finish(executeCallback: true);
    }

    private bool HasFinished() => IsSmallEnough(mathProvider.Subtract(_current, _target)) && IsSmallEnough(_speed);

    private bool IsSmallEnough(TValue value) => mathProvider.Extent(value) < MathF.Abs(_epsilon);
}
