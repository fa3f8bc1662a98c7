namespace Kernova.UI;

/// <summary>A hint beside a button, for a moment.</summary>
public sealed class UITipBubble : Component
{
    [Authored] private Text? _description;
    [Authored] private float _hideTime = 0.3f;

    private bool _isAnimating;

    public event Action? HideAnimationComplete;

    public void SetText(string text)
    {
        if (_description.Alive() is { } label)
            label.Value = text;
        else
            EngineLog.Error("UI Tip Bubble has no Description!");
    }

    /// <summary>Ignored while it comes or goes.</summary>
    public void Toggle(bool isOn)
    {
        if (_isAnimating)
            return;
        _isAnimating = true;
        if (!isOn)
        {
            Tween.Scale(Owner, 0, _hideTime).Ease(Ease.InExpo).InRealTime().Then(Hide);
            return;
        }
        Owner.Active = true;
        // Its appearance starts with being switched on.
        if (Get<UIElementScaledAppearance>() is { } appearance)
            appearance.AnimationComplete += OnAppeared;
        else
            OnAppeared();
    }

    protected override void OnDisabled() => _isAnimating = false;

    private void OnAppeared()
    {
        if (Get<UIElementScaledAppearance>() is { } appearance)
            appearance.AnimationComplete -= OnAppeared;
        _isAnimating = false;
    }

    private void Hide()
    {
        _isAnimating = false;
        Owner.Active = false;
        Owner.LocalScale = Vector3.One;
        HideAnimationComplete?.Invoke();
    }
}

/// <summary>Shows a hint when its button is tapped. Only one shows at a time.</summary>
public sealed class UITipBubbleHolder : LocalizedHolder<UITipBubble>
{
    private static UITipBubble? _shown;

    /// <summary>In seconds.</summary>
    [Authored] private float _lifeTime = 2;
    [Authored] private Button? _targetButton;

    public void SetTipKey(string key)
    {
        LocalizationKey = key;
        RefreshLocalizedText();
    }

    public void ShowTip(string key)
    {
        SetTipKey(key);
        ShowTip();
    }

    protected override void SetText(UITipBubble element, string text) => element.SetText(text);

    protected override void OnCreated()
    {
        base.OnCreated();
        _targetButton.Alive()?.Click.Add(ShowTip);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _targetButton.Alive()?.Click.Remove(ShowTip);
    }

    private void ShowTip()
    {
        // One that went with its window no longer counts.
        if (_shown.Alive() is { Owner.ActiveInTree: true } || GetOrInstantiate() is not { } tip)
            return;
        _shown = tip;
        tip.Toggle(true);
        Loom.DelayCall(() => tip.Alive()?.Toggle(false), _lifeTime);
    }
}
