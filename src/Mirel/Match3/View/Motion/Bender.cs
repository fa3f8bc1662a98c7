namespace Match3.ECS.View;

/// <summary>A flight from one point to another that bulges to one side.</summary>
public sealed class Bender
{
    private readonly Vector2 _sourcePos, _targetPos;
    private float _minBendAngle;
    private float _maxBendHeight = 1;
    private Vector2 _bendDirection;

    private Bender(Vector2 sourcePos, Vector2 targetPos) => (_sourcePos, _targetPos) = (sourcePos, targetPos);

    /// <summary>Bulges upwards, or to the side where the flight itself goes nearly straight up. Call <see cref="InitDirection"/> next.</summary>
    /// <param name="minBendAngle">In radians.</param>
    public static Bender MinAngleBender(Vector2 sourcePos, Vector2 targetPos, float bendHeight, float minBendAngle) =>
        new(sourcePos, targetPos) { _maxBendHeight = bendHeight, _minBendAngle = minBendAngle };

    /// <param name="bendDirection">Its length is the height of the bulge.</param>
    public static Bender SimpleBender(Vector2 sourcePos, Vector2 targetPos, Vector2 bendDirection) =>
        new(sourcePos, targetPos) { _bendDirection = bendDirection };

    public void InitDirection() => _bendDirection = ClampDirectionWithMinAngle(_targetPos - _sourcePos, _minBendAngle) * _maxBendHeight;

    public static Vector2 ClampDirectionWithMinAngle(Vector2 direction, float minAngle)
    {
        float heading = MathF.Atan2(direction.X, direction.Y);
        float side = heading < 0 ? -1 : 1;
        float angle = 0;
        if (MathF.Abs(heading) < minAngle)
            angle = -side * minAngle;
        else if (MathF.Abs(heading) > MathF.Tau - minAngle)
            angle = side * (MathF.Tau - minAngle);
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle));
    }

    public Vector2 PositionLerp(float k)
    {
        k = Math.Clamp(k, 0, 1);
        return Vector2.Lerp(_sourcePos, _targetPos, k) + _bendDirection * MathF.Sin(k * MathF.PI);
    }
}
