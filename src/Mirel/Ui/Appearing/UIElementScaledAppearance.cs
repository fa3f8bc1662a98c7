namespace Kernova.UI;

/// <summary>How elements grow when they appear; several can share one.</summary>
public sealed class UIElementScaledAppearanceSettings : DataAsset
{
    public float Time = 0.35f;

    /// <summary>Size over the time from 0 to 1: a little too large, then back.</summary>
    public Curve AnimationCurve = new(new(0, 0, 2.7f, 2.7f), new(0.64f, 1.06f), new(0.88f, 0.97f), new(1, 1));
}

/// <summary>Lets its object grow from nothing each time it is switched on.</summary>
public sealed class UIElementScaledAppearance : Component
{
    private const float SkippedTime = 0.01f;

    /// <summary>Seconds by which the start differs at most.</summary>
    [Authored] private float _randomDelay;
    [Authored] private float _delay = 0.25f;
    [Authored] private bool _useUnscaledDeltaTime = true;
    [Authored] private UIElementScaledAppearanceSettings? _settings;

    private Vector3 _originalScale = Vector3.One;
    private Tween _growth;

    public event Action? AnimationComplete;

    protected override void OnCreated() => _originalScale = Owner.LocalScale;

    protected override void OnEnabled()
    {
        _growth.Cancel();
        if (InterfaceNeighbours.Debug.AreAnimationsSkipped)
        {
            Owner.LocalScale = _originalScale;
            Loom.DelayCall(() => AnimationComplete?.Invoke(), SkippedTime);
        }
        else if (_settings is null)
        {
            Log.Error("UIElementAnimator settings not set for " + Owner.Name);
        }
        else
        {
            Owner.LocalScale = Vector3.Zero;
            _growth = Tween.Scale(Owner, _originalScale, _settings.Time).Ease(_settings.AnimationCurve).InRealTime(_useUnscaledDeltaTime)
                .After(Math.Max(0, _delay + _randomDelay * Random.Shared.NextSingle())).Then(() => AnimationComplete?.Invoke());
        }
    }
}
