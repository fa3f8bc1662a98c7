namespace Kernova.UI;

/// <summary>A short line that its object draws behind it.</summary>
[Requires(typeof(LineRenderer))]
public sealed class FollowingLineRenderer : Component
{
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
        Array.Copy(_trailPositions, 0, _trailPositions, 1, _trailPositions.Length - 1);
        if (Vector3.DistanceSquared(Owner.Position, _trailPositions[0]) > _minDelta * _minDelta - 0.01f)
            _trailPositions[0] = Owner.Position;
        Get<LineRenderer>()!.SetPoints(_trailPositions);
    }
}
