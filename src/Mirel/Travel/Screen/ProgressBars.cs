namespace Mirel.Travel;

/// <summary>Shows how far a loading is, as a bar, as a number, or both.</summary>
public class ProgressBarController : Component
{
    private const string PROGRESSBARS_PATH = "GUI/progressbars/";

    [Authored] private Slider? _progressSlider;
    [Authored] private Text? _progressPercent;

    /// <summary>They take the colour of the style.</summary>
    [Authored] private List<Graphic> _coloredImages = [];

    private int _shownPercent = -1;

    /// <summary>Of its style.</summary>
    public string Name { get; private set; } = TokenProgressBar.DefaultName;

    /// <summary>Makes a bar of another style.</summary>
    public static ProgressBarController Load(SceneObject parent, TokenProgressBar style)
    {
        var template = Assets.Get<SceneObject>(PROGRESSBARS_PATH + style.Name);
        if (template is null)
            Log.Error("No custom progressbar in Resources:", style.Name);
        var bar = (template ?? Assets.Get<SceneObject>(PROGRESSBARS_PATH + TokenProgressBar.DefaultName)!).Copy(parent).Get<ProgressBarController>()!;
        bar.Init(style);
        return bar;
    }

    public void Init(TokenProgressBar style)
    {
        Name = style.Name;
        foreach (var image in _coloredImages)
            image.Color = style.Color;
    }

    /// <param name="progress">0 to 1.</param>
    public virtual void SetProgressValue(float progress)
    {
        _progressSlider.Alive()?.Value = progress;
        int percent = (int)MathF.Ceiling(Math.Clamp(progress, 0, 1) * 100);
        if (_progressPercent.Alive() is not { } label || percent == _shownPercent)
            return;
        _shownPercent = percent;
        label.Value = $"{percent}%";
    }
}

/// <summary>A disk makes a quarter turn until all is done.</summary>
public sealed class ProgressBarCircleController : ProgressBarController
{
    private const float QuarterTurn = 90;

    [Authored] private SceneObject? _disk;

    public override void SetProgressValue(float progress)
    {
        base.SetProgressValue(progress);
        _disk!.LocalAngle = (1 - Math.Clamp(progress, 0, 1)) * QuarterTurn;
    }

    protected override void OnCreated() => SetProgressValue(0);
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
