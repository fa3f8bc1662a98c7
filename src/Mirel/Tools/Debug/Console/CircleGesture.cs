namespace ReporterConsole;

/// <summary>A circle that one finger draws: long enough, never turning back, and ending near its beginning.</summary>
public sealed class CircleGesture
{
    private const int LeastPoints = 10;
    private const float LeastStep = 10;

    private readonly List<Vector2> _points = [];

    /// <summary>One step for each frame.</summary>
    public bool IsDone()
    {
        if (Input.Touches is not [{ IsMain: true } finger])
        {
            _points.Clear();
            return false;
        }
        if (_points.Count == 0 || Vector2.Distance(finger.Position, _points[^1]) > LeastStep)
            _points.Add(finger.Position);
        return _points.Count >= LeastPoints && IsCircle();
    }

    private bool IsCircle()
    {
        Vector2 way = default, last = default;
        float length = 0;
        // The newest step may still change its direction.
        for (int i = 0; i < _points.Count - 2; i++)
        {
            var step = _points[i + 1] - _points[i];
            if (Vector2.Dot(step, last) < 0)
            {
                _points.Clear();
                return false;
            }
            (way, length, last) = (way + step, length + step.Length(), step);
        }
        int sides = Screen.Width + Screen.Height;
        if (length <= sides / 4 || way.Length() >= sides / 8)
            return false;
        _points.Clear();
        return true;
    }
}
