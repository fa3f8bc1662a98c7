namespace Kernova.UI;

/// <summary>Black over the whole screen: <c>ScreenFader.SetVisibility(true, 0.5f, Go)</c>. Turning round in the middle of a fade goes on from there.</summary>
[Requires(typeof(Image))]
public sealed class ScreenFader : Component
{
    /// <summary>In each frame: a fade takes ten of them at least, also where one took long.</summary>
    private const float MAXIMUM_DELTA_TIME = 0.1f;

    private static ScreenFader? _instance;

    private Action? _onComplete;
    private float _opacity;
    private float _timeIncrement = 1;

    /// <summary>What was asked for last.</summary>
    public static bool IsVisible { get; private set; }

    /// <param name="onComplete">Always called: at once where there is nothing to fade.</param>
    public static void SetVisibility(bool isVisible, float delay, Action? onComplete = null)
    {
        if (_instance.Alive() is not { } fader || isVisible == IsVisible)
        {
            onComplete?.Invoke();
            return;
        }
        IsVisible = isVisible;
        fader.Complete();
        (fader._onComplete, fader._timeIncrement) = (onComplete, 1 / Math.Max(delay, 0.001f));
        fader.Owner.Active = true;
    }

    /// <summary>At once. Whoever waits for the end of a fade is not told.</summary>
    public static void Hide()
    {
        if (_instance.Alive() is not { } fader)
            return;
        IsVisible = false;
        fader._onComplete = null;
        fader.Show(0);
        fader.Owner.Active = false;
    }

    protected override void OnCreated()
    {
        (_instance, IsVisible) = (this, false);
        Show(0);
        Owner.Active = false;
    }

    protected override void OnFrame()
    {
        float aim = IsVisible ? 1 : 0;
        if (_opacity != aim)
        {
            float step = Math.Min(_timeIncrement * Time.RealDelta, MAXIMUM_DELTA_TIME);
            Show(Math.Clamp(_opacity + (IsVisible ? step : -step), 0, 1));
        }
        if (_opacity != aim)
            return;
        Owner.Active = IsVisible;
        Complete();
    }

    private void Show(float opacity)
    {
        _opacity = opacity;
        Get<Image>()!.Color = Color.Black.WithAlpha(opacity);
    }

    private void Complete() => Once.Tell(ref _onComplete);
}
