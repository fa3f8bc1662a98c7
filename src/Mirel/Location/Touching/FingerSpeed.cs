namespace Mirel.Location;

/// <summary>How fast a finger moves, however often it reports its place.</summary>
internal sealed class FingerSpeed
{
    /// <summary>Seconds that count.</summary>
    private const double Memory = 0.08;

    private const float UsualFrame = 1 / 60f;

    private readonly Queue<(double Time, Vector2 Place)> _places = new();

    public void Note(Vector2 place) => _places.Enqueue((Time.RealNow, place));

    public void Clear() => _places.Clear();

    /// <summary>Its way in pixels during one usual frame; none when it has rested before it was lifted.</summary>
    public Vector2 GetStep(Vector2 place)
    {
        // On a slow screen the last place may be older.
        double memory = Math.Max(Memory, 1.5 * Time.RealDelta);
        while (_places.TryPeek(out var old) && Time.RealNow - old.Time > memory)
            _places.Dequeue();
        return _places.TryPeek(out var first) ? (place - first.Place) * (UsualFrame / MathF.Max(UsualFrame, (float)(Time.RealNow - first.Time))) : default;
    }
}

/// <summary>Turns the notches of a mouse wheel into a smooth pinch.</summary>
internal sealed class WheelZoom
{
    /// <summary>What one notch changes in the camera's half height.</summary>
    private const float Notch = 45;

    /// <summary>Part of the way that is left after a second.</summary>
    private const float Rest = 1e-6f;

    private const float Least = 0.5f;

    private float _left;

    /// <param name="notches">Away from the player.</param>
    public void Turn(float notches)
    {
        _left -= notches * Notch;
        if (_left == 0)
            return;
        float step = MathF.Abs(_left) < Least ? _left : _left * (1 - MathF.Pow(Rest, Time.RealDelta));
        _left -= step;
        CameraController.Instance?.ChangeZoom(step, instant: true);
        if (_left == 0)
            CameraController.Instance?.ChangeZoom(0, instant: false);
    }
}
