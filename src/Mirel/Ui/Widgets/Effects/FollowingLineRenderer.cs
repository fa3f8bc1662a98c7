namespace Kernova.UI;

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
