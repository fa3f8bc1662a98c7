namespace Kernova.UI;

/// <summary>What a <see cref="CustomCurveAnimation"/> flies by, set in a template.</summary>
public sealed class CustomCurveAnimationSettings : Component
{
    private AnimationData _data = new() { ParentIsDestination = true };

    /// <summary>A copy that the caller may change.</summary>
    public AnimationData Data => _data;

    [Authored] private SceneObject? Launcher { get => _data.Launcher; set => _data.Launcher = value; }

    [Authored] private SceneObject? Destination { get => _data.Destination; set => _data.Destination = value; }

    [Authored] private Curve? MoveCurve { get => _data.MoveCurve; set => _data.MoveCurve = value; }

    [Authored] private Curve? TimeCurve { get => _data.TimeCurve; set => _data.TimeCurve = value; }

    [Authored] private Curve? ScaleCurve { get => _data.ScaleCurve; set => _data.ScaleCurve = value; }

    [Authored] private float RotationSpeed { get => _data.RotationSpeed; set => _data.RotationSpeed = value; }

    [Authored] private float FlyTime { get => _data.FlyTime; set => _data.FlyTime = value; }

    [Authored] private float Noize { get => _data.Noize; set => _data.Noize = value; }

    [Authored] private float FlyHeigth { get => _data.FlyHeigth; set => _data.FlyHeigth = value; }

    [Authored] private bool DestroyOnComplete { get => _data.DestroyOnComplete; set => _data.DestroyOnComplete = value; }

    [Authored] private bool ParentIsDestination { get => _data.ParentIsDestination; set => _data.ParentIsDestination = value; }

    /// <summary>The settings of one flight.</summary>
    public record struct AnimationData
    {
        /// <summary>The flight starts at its origin; left out, it starts where the object is.</summary>
        public SceneObject? Launcher;
        public SceneObject? Destination;

        /// <summary>Height of the arc over the progress from 0 to 1.</summary>
        public Curve? MoveCurve;

        /// <summary>Bends the progress; without keys it is even.</summary>
        public Curve? TimeCurve;

        /// <summary>Without keys the object keeps its size.</summary>
        public Curve? ScaleCurve;

        /// <summary>In degrees a frame.</summary>
        public float RotationSpeed;

        /// <summary>In seconds of real time.</summary>
        public float FlyTime;

        /// <summary>By how much of its height the arc differs from flight to flight.</summary>
        public float Noize;

        /// <summary>Of the arc where its curve is 1.</summary>
        public float FlyHeigth;
        public bool DestroyOnComplete;

        /// <summary>The object hangs on its destination from the start.</summary>
        public bool ParentIsDestination;
    }
}
