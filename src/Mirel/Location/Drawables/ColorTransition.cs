namespace Mirel.Location.Drawables;

public enum EAlphaTransitionType
{
    Linear = 0,

    /// <summary>Alpha rises early and falls late.</summary>
    PreferOpaque = 1,
}

/// <summary>A colour on its way to another one, in the game's time.</summary>
/// <param name="timeout">Seconds of one fade.</param>
/// <param name="alphaSpeed">How much faster alpha moves when it prefers to be opaque.</param>
public sealed class ColorTransition(Color color, float timeout, float alphaSpeed = 1)
{
    private double _finishTime;
    private Color _starting = color;
    private EAlphaTransitionType _type;

    public float Timeout { get; private set; } = timeout;

    public Color Wanted { get; private set; } = color;

    public Color Current { get; private set; } = color;

    public bool IsFinished => AreEqual(Current, Wanted);

    /// <summary>Ends the fade at this colour.</summary>
    public void SetColor(Color color)
    {
        _starting = Wanted = Current = color;
        _finishTime = 0;
    }

    /// <summary>What is not above 0 changes nothing.</summary>
    public void SetTimeout(float seconds)
    {
        if (seconds > 0)
            Timeout = seconds;
    }

    /// <param name="withDelay">Waits for the length of one fade first.</param>
    /// <returns>The seconds until the colour is reached.</returns>
    public float LerpToColorDurable(Color color, bool withDelay, bool instant, EAlphaTransitionType type = EAlphaTransitionType.Linear)
    {
        if (instant)
        {
            SetColor(color);
            return 0;
        }
        if (AreEqual(Current, color) && AreEqual(Wanted, color))
            return 0;
        float delay = withDelay ? Timeout : 0;
        LerpToColor(color, delay, type);
        return delay + Timeout;
    }

    public void LerpToColor(Color color, float delay, EAlphaTransitionType type = EAlphaTransitionType.Linear)
    {
        (_starting, Wanted, _type) = (Current, color, type);
        _finishTime = Time.Now + Timeout + Math.Max(delay, 0);
    }

    /// <returns>Whether the colour has changed.</returns>
    public bool Update()
    {
        var before = Current;
        Current = Timeout > 0 && Time.Now < _finishTime ? Mix(1 - Math.Clamp((float)(_finishTime - Time.Now) / Timeout, 0, 1)) : Wanted;
        // The last bit must not stay: what is nearly transparent still counts as shown.
        if (AreEqual(Current, Wanted))
            Current = Wanted;
        return Current != before;
    }

    private Color Mix(float part)
    {
        var color = Color.Lerp(_starting, Wanted, part);
        if (_type == EAlphaTransitionType.Linear || alphaSpeed.IsApproximately(1))
            return color;
        float alphaPart = Wanted.A > _starting.A ? Math.Clamp(part * alphaSpeed, 0, 1) : 1 - Math.Clamp((1 - part) * alphaSpeed, 0, 1);
        return color with { A = float.Lerp(_starting.A, Wanted.A, alphaPart) };
    }

    private static bool AreEqual(Color a, Color b) => Vector4.DistanceSquared(a.ToVector(), b.ToVector()) < 1e-10f;
}
