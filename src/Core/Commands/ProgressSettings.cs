namespace Kernova.Commands;

/// <summary>A child's share of a progress queue.</summary>
public sealed class ProgressSettings(
    float percents = ProgressSettings.FAKE_PROGRESS,
    bool isFake = true,
    int fakeTime = ProgressSettings.FAKE_TIME_MS,
    int fakeStep = ProgressSettings.FAKE_STEP_DEFAULT)
{
    /// <summary>Not assigned: the child takes its part of what is left.</summary>
    public const int FAKE_PROGRESS = -1;

    public const int FAKE_STEP_DEFAULT = 1;

    public const int FAKE_TIME_MS = 400;

    /// <summary>For a child that takes no share.</summary>
    public static readonly ProgressSettings ZERO = new(0, isFake: false);

    /// <summary>Percent of the whole.</summary>
    public float Percents { get; set; } = percents;

    /// <summary>The queue makes progress up instead of listening to the child.</summary>
    public bool IsFake { get; set; } = isFake || percents == FAKE_PROGRESS;

    /// <summary>Milliseconds between two steps of made-up progress.</summary>
    public int FakeTime { get; set; } = fakeTime;

    /// <summary>Percent of the whole added in each.</summary>
    public int FakeStep { get; set; } = fakeStep;
}
