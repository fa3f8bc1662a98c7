namespace UI.Drop;

/// <summary>
/// One flight of an icon. It is read in every frame, so whoever moves the last way point moves the aim. Places are those of
/// the interface's world, times are seconds, and progress runs from 0 to 1 over the flight.
/// </summary>
public sealed class FlyingItemConfig
{
    public float FlyStartDelay { get; set; }

    public float FlyTimeSeconds { get; set; } = 1;

    /// <summary>Start, up to two points that bend the path, and the end.</summary>
    public Vector2[]? WayPoints { get; set; }

    /// <summary>By progress; a usual one stands in for a missing one.</summary>
    public Curve? ScaleCurve { get; set; }

    /// <summary>In degrees.</summary>
    public Curve? RotationCurve { get; set; }

    /// <summary>In place of <see cref="RotationCurve"/> for what starts turned.</summary>
    public Curve? RotationForHorizontalItemCurve { get; set; }

    /// <summary>How much of the path is covered.</summary>
    public Curve? MovingSpeedCurve { get; set; }

    /// <summary>Flies itself in place of an icon. Of a template a copy flies, which then stands here.</summary>
    public SceneObject? FlyingObject { get; set; }

    public Sprite? Sprite { get; set; }

    /// <summary>Shown one after another during the flight.</summary>
    public Sprite[]? SpriteSequence { get; set; }

    /// <summary>−1 never stops.</summary>
    public int SequenceRepeatsCount { get; set; } = -1;

    /// <summary>Where the sequence rests after its last round; −1 for where it is.</summary>
    public int SequenceStopIndex { get; set; } = -1;

    /// <summary>The icon where there is no <see cref="Sprite"/>.</summary>
    public ITokenImage? ImageToken { get; set; }

    /// <summary>The icon flies on this, and waits while it is hidden; without one over everything.</summary>
    public SceneObject? Layer { get; set; }

    /// <summary>Zero stands for the usual size.</summary>
    public Vector2 StartImageSize { get; set; }

    /// <inheritdoc cref="StartImageSize"/>
    public Vector2 EndImageSize { get; set; }

    public bool TurnBy90DegreesOnStart { get; set; }

    public bool ScaleAnimationUsed { get; set; }

    public bool RotationAnimationUsed { get; set; }

    /// <summary>Heard when it lands.</summary>
    public SoundEnum LandingSound { get; set; }

    /// <summary>From hiding what has landed to its removal.</summary>
    public float DestroyDelaySeconds { get; set; }

    /// <summary>From landing to hiding; only together with <see cref="DestroyDelaySeconds"/>.</summary>
    public float HideVisualDelaySeconds { get; set; }

    /// <summary>The light that rises from an opened lotus flies, no icon.</summary>
    public bool IsLotusFly { get; set; }

    /// <summary>Stays where it has landed.</summary>
    public bool KeepAlive { get; set; }

    /// <summary>A <see cref="FlyingObject"/> stays where it hangs.</summary>
    public bool DoNotPutOnCanvas { get; set; }
}
