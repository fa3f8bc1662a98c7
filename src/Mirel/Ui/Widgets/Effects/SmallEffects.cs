namespace Kernova.UI;

/// <summary>How long an effect over the whole screen lasts.</summary>
public sealed class EffectLifetime : Component
{
    /// <summary>In seconds.</summary>
    [Authored]
    public float Lifetime { get; private set; }
}

/// <summary>A short line that its object draws behind it.</summary>
[Requires(typeof(LineRenderer))]
public sealed class FollowingLineRenderer : Component
{
    /// <summary>Between two points, however long a frame takes.</summary>
    private const float StepTime = 1 / 60f;

    [Authored] private int _trailLenght = 13;

    /// <summary>Shorter steps leave the head where it is.</summary>
    [Authored] private float _minDelta = 5;

    private Vector3[] _trailPositions = [];

    /// <summary>After a jump: no line from the old place.</summary>
    public void ResetTrailPosition()
    {
        Array.Fill(_trailPositions, Owner.Position);
        Get<LineRenderer>()!.SetPoints(_trailPositions);
    }

    protected override void OnCreated()
    {
        _trailPositions = new Vector3[_trailLenght];
        Get<LineRenderer>()!.InWorld = true;
    }

    protected override void OnEnabled() => ResetTrailPosition();

    protected override void OnFrame()
    {
        var before = _trailPositions[0];
        bool hasMoved = Vector3.DistanceSquared(Owner.Position, before) > _minDelta * _minDelta - 0.01f;
        int steps = Math.Clamp((int)MathF.Round(Time.RealDelta / StepTime), 1, _trailPositions.Length);
        Array.Copy(_trailPositions, 0, _trailPositions, steps, _trailPositions.Length - steps);
        for (int i = 0; i < steps; i++)
            _trailPositions[i] = hasMoved ? Vector3.Lerp(Owner.Position, before, (float)i / steps) : before;
        Get<LineRenderer>()!.SetPoints(_trailPositions);
    }
}

/// <summary>A glow that comes and goes, and after a while a hint to tap.</summary>
public sealed class MagicWandAnimator : Component
{
    [Authored] private Image _effectImage = null!;
    [Authored] private float _showTime = 2;
    [Authored] private Curve _alphaControlCurve = new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0));
    [Authored] private SceneObject? _cornerTapLabel;
    [Authored] private SceneObject? _tapLabel;
    [Authored] private float _timeBeforelabelAppear = 4;

    private float _timer;
    private float _tapTimer;

    protected override void OnStart()
    {
        if (_cornerTapLabel.Alive() is { } label)
            label.Active = false;
    }

    protected override void OnEnabled() => (_timer, _tapTimer) = (_showTime, _timeBeforelabelAppear);

    protected override void OnFrame()
    {
        if (_tapTimer > 0)
        {
            _tapTimer -= Time.RealDelta;
            if (_tapTimer <= 0 && _tapLabel.Alive() is { } label)
                label.Active = true;
        }
        _timer -= Time.RealDelta;
        _effectImage.Color = Color.White.WithAlpha(_alphaControlCurve.At(_showTime > 0 ? _timer / _showTime : 0));
        if (_timer < 0)
            _timer = _showTime;
    }
}
