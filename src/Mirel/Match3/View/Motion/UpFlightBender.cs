namespace Match3.ECS.View;

/// <summary>A flight that leaves straight up and turns towards its target.</summary>
public sealed class UpFlightBender
{
    private readonly Vector2 _sourcePos;
    private readonly float _targetDistance, _targetAngle, _distBendK;

    public UpFlightBender(Vector2 sourcePos, Vector2 targetPos)
    {
        var way = targetPos - sourcePos;
        _sourcePos = sourcePos;
        _targetAngle = MathF.Atan2(way.X, way.Y);
        _targetDistance = way.Length();
        _distBendK = _targetAngle / MathF.PI * (_targetAngle / MathF.PI);
    }

    public Vector2 PositionLerp(float k)
    {
        k = Math.Clamp(k, 0, 1);
        float left = 1 - k;
        float distance = _targetDistance * ((1 - _distBendK) * k + _distBendK * (1 - left * left * left));
        return _sourcePos + new Vector2(MathF.Sin(k * _targetAngle), MathF.Cos(k * _targetAngle)) * distance;
    }
}
