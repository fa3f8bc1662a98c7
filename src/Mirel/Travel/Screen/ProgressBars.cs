namespace Mirel.App;

/// <summary>Shows how far a loading is, as a bar, as a number, or both.</summary>
public class ProgressBarController : Component
{
    [Authored] private Slider? _progressSlider;
    [Authored] private Text? _progressPercent;

    private int _shownPercent = -1;

    /// <param name="progress">0 to 1.</param>
    public virtual void SetProgressValue(float progress)
    {
        if (_progressSlider.Alive() is { } slider)
            slider.Value = progress;
        int percent = (int)MathF.Ceiling(Math.Clamp(progress, 0, 1) * 100);
        if (_progressPercent.Alive() is not { } label || percent == _shownPercent)
            return;
        _shownPercent = percent;
        label.Value = $"{percent}%";
    }
}

/// <summary>Two sparks climb a ring on both sides, and what lies between them fills.</summary>
public sealed class ProgressBarOnGatesWithMasks : ProgressBarController
{
    [Authored] private SceneObject? _mask;
    [Authored] private SceneObject? _leftEmitter;
    [Authored] private SceneObject? _rightEmitter;

    /// <summary>Of the ring.</summary>
    [Authored] private float _radius = 60;

    /// <summary>How high the mask stands when all is done.</summary>
    [Authored] private float _maskTopPosition = 120;

    public override void SetProgressValue(float progress)
    {
        base.SetProgressValue(progress);
        var (sin, cos) = MathF.SinCos(MathF.PI * (1 - Math.Clamp(progress, 0, 1)));
        _leftEmitter!.LocalPosition = new Vector3(sin * _radius, cos * _radius, 0);
        _rightEmitter!.LocalPosition = new Vector3(-sin * _radius, cos * _radius, 0);
        _mask!.LocalPosition = new Vector3(0, _maskTopPosition * (cos * 0.5f + 0.5f), 0);
    }

    protected override void OnCreated() => SetProgressValue(0);
}
