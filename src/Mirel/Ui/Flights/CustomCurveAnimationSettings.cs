using Engine;

namespace Kernova.UI;

/// <summary>What a <see cref="CustomCurveAnimation"/> flies by, set in a template.</summary>
public sealed class CustomCurveAnimationSettings : Component
{
    /// <summary>The flight starts at its origin; left out, it starts where the object is.</summary>
    [Authored]
    public SceneObject? Launcher { get; set; }

    [Authored]
    public SceneObject? Destination { get; set; }

    /// <summary>Height of the arc over the progress from 0 to 1.</summary>
    [Authored]
    public Curve MoveCurve { get; set; } = Curve.Empty;

    /// <summary>Bends the progress; without keys it is even.</summary>
    [Authored]
    public Curve TimeCurve { get; set; } = Curve.Empty;

    /// <summary>Without keys the object keeps its size.</summary>
    [Authored]
    public Curve ScaleCurve { get; set; } = Curve.Empty;

    /// <summary>In degrees a frame.</summary>
    [Authored]
    public float RotationSpeed { get; set; }

    /// <summary>In seconds of real time.</summary>
    [Authored]
    public float FlyTime { get; set; }

    /// <summary>By how much of its height the arc differs from flight to flight.</summary>
    [Authored]
    public float Noize { get; set; }

    /// <summary>Of the arc where its curve is 1.</summary>
    [Authored]
    public float FlyHeigth { get; set; }

    [Authored]
    public bool DestroyOnComplete { get; set; }

    /// <summary>The object hangs on its destination from the start.</summary>
    [Authored]
    public bool ParentIsDestination { get; set; } = true;

    /// <summary>A copy that the caller may change.</summary>
    public AnimationData Data => new()
    {
        Launcher = Launcher,
        Destination = Destination,
        MoveCurve = MoveCurve,
        TimeCurve = TimeCurve,
        ScaleCurve = ScaleCurve,
        RotationSpeed = RotationSpeed,
        FlyTime = FlyTime,
        Noize = Noize,
        FlyHeigth = FlyHeigth,
        DestroyOnComplete = DestroyOnComplete,
        ParentIsDestination = ParentIsDestination,
    };

    /// <summary>The settings of one flight; the members mean what they mean above.</summary>
    public record struct AnimationData
    {
        public SceneObject? Launcher;
        public SceneObject? Destination;
        public Curve? MoveCurve;
        public Curve? TimeCurve;
        public Curve? ScaleCurve;
        public float RotationSpeed;
        public float FlyTime;
        public float Noize;
        public float FlyHeigth;
        public bool DestroyOnComplete;
        public bool ParentIsDestination;
    }
}
