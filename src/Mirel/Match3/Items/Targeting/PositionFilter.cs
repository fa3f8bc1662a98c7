namespace Match3.ECS;

/// <summary>Cells near a point, or far from it. Near is the square of five by five cells around it.</summary>
public sealed class PositionFilter
{
    private const int NEAR_DISTANCE = 2;

    private readonly IntVector2 _originPoint;
    private readonly bool _useNearPoints;
    private readonly bool _useFarPoints;
    private readonly bool _ignoreOrigin;

    private PositionFilter(IntVector2 originPoint, bool useNearPoints, bool useFarPoints, bool ignoreOrigin) =>
        (_originPoint, _useNearPoints, _useFarPoints, _ignoreOrigin) = (originPoint, useNearPoints, useFarPoints, ignoreOrigin);

    public static PositionFilter All { get; } = new(default, false, false, false);

    public static PositionFilter NearTo(IntVector2 originPoint) => new(originPoint, true, false, true);

    public static PositionFilter FarOf(IntVector2 originPoint) => new(originPoint, false, true, true);

    public bool IsMatches(IntVector2 point)
    {
        if (!_useNearPoints && !_useFarPoints)
            return true;
        if (_ignoreOrigin && point == _originPoint)
            return false;
        bool isFar = Math.Abs(_originPoint.x - point.x) > NEAR_DISTANCE || Math.Abs(_originPoint.y - point.y) > NEAR_DISTANCE;
        return isFar ? _useFarPoints : _useNearPoints;
    }
}
