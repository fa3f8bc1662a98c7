namespace Kernova.Utils.Math;

/// <summary>
/// A value that follows its target like a damped spring. Near enough it snaps onto the target and calls
/// <see cref="OnComplete"/>, which still sees the state before the snap.
/// </summary>
public class ValueSmooth<TValue>
{
    private TValue target;
    private TValue current;
    private TValue speed = mathProvider.Zero;
    private float timeout;
    private float epsilon = 0.00001f;
    private readonly TValue maxSpeed = mathProvider.MaxValue;

    public Action? OnComplete;
    public bool IsPaused;

    public ValueSmooth() : this(mathProvider.Zero, mathProvider.Zero)
    {
    }

    public ValueSmooth(TValue current, TValue target)
    {
        IsFinished = IsSmallEnough(mathProvider.Subtract(current, target));
        this.target = target;
        this.current = IsFinished ? target : current;
    }

    public ValueSmooth(TValue current, TValue target, float timeout, float epsilon) : this(current, target)
    {
        this.timeout = timeout;
        this.epsilon = epsilon;
    }

    protected static MathProvider<TValue> mathProvider => MathProvider<TValue>.Shared;

    protected float inertiaThreshold { get; private set; }

    protected float inertiaPower { get; private set; }

    /// <summary>The value rests on its target.</summary>
    public bool IsFinished { get; protected set; }

    /// <summary>About how many seconds the way takes.</summary>
    public float Timeout
    {
        get => timeout;
        set => timeout = MathF.Abs(value);
    }

    /// <summary>Distances and speeds below this count as none.</summary>
    public float Epsilon
    {
        get => epsilon;
        set => epsilon = MathF.Abs(value);
    }

    public virtual TValue Target
    {
        get => target;
        set
        {
            target = value;
            CheckFinish();
        }
    }

    public virtual TValue Current
    {
        get => current;
        set
        {
            current = value;
            CheckFinish();
        }
    }

    public virtual TValue Speed
    {
        get => speed;
        set
        {
            speed = value;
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
        current = mathProvider.SmoothDampWithOvershoot(current, target, ref speed, timeout, maxSpeed, dt);
        if (HasFinished())
            Finish(executeCallback: true);
    }

    /// <summary>Jumps there. The next update finishes the value and calls back.</summary>
    public void InstantTo(TValue final)
    {
        Target = final;
        Current = final;
        speed = mathProvider.Zero;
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
        current = target;
        speed = mathProvider.Zero;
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

    private bool HasFinished() => IsSmallEnough(mathProvider.Subtract(current, target)) && IsSmallEnough(speed);

    private bool IsSmallEnough(TValue value) => mathProvider.Extent(value) < MathF.Abs(epsilon);
}

public class FloatSmooth(float current, float target, float timeout, float epsilon)
    : ValueSmooth<float>(current, target, timeout, epsilon);
