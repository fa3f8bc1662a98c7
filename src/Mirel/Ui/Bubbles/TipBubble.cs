namespace Kernova.UI;

/// <summary>Shows how far a task of several stages has come.</summary>
public interface IStagesPanel
{
    void SetStagesStars(int totalStages, int currentStage);
}

/// <summary>Says that something can be had here: an icon, a word, and stars for the stages that are done.</summary>
public sealed class TipBubble : AbstractBubble<global::UI.Setup.Bubbles.TipBubble>
{
    private const float SCALE_UP_TIME = 0.5f;
    private const float SCALE_UP_TIME_MAX = 0.9f;
    private const float SCALE_DOWN_TIME = 0.3f;
    private const float Delay = 0.8f;

    [Authored] private Image? _icon;
    [Authored] private Image? _background;
    [Authored] private Image? _corner;

    /// <summary>The first one serves where none fits.</summary>
    [Authored] private List<TipBubbleSkin> _skins = [];
    [Authored] private IStagesPanel? _progressPointsController;

    private bool _targetVisibility;
    private bool _currentVisibility;

    /// <summary>Also while it still appears.</summary>
    public bool NeedsRoom => _currentVisibility && IsInView;

    /// <summary>From the next frame on.</summary>
    public void SetVisibility(bool isVisible) => _targetVisibility = isVisible;

    public override void InitWith(global::UI.Setup.Bubbles.TipBubble? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        if ((_skins.Find(entry => entry.SkinKey == setup.Background) ?? _skins.FirstOrDefault()) is { } skin)
        {
            SetSprite(_background, skin.BackgroundSprite);
            SetSprite(_corner, skin.CornerSprite);
        }
        if (_icon.Alive() is { } icon)
            ImageLoader.Instance.SetSpriteToImageIfPresent(icon, setup.Icon);
        _progressPointsController?.SetStagesStars(setup.TotalStages, setup.CurrentStage);
    }

    protected override void OnCreated() => Localization.Instance.OnLocalizationUpdate += Translate;

    protected override void OnDestroyed() => Localization.Instance.OnLocalizationUpdate -= Translate;

    protected override void OnEnabled()
    {
        if (Setup is null)
            return;
        UITipBubblesController.Instance.RegisterTipBubble(this);
        Owner.LocalScale = Vector3.Zero;
        _currentVisibility = false;
        _targetVisibility |= UITipBubblesController.Instance.IsBubblesVisible;
    }

    protected override void OnDisabled()
    {
        if (UITipBubblesController.HasInstance())
            UITipBubblesController.Instance.UnregisterTipBubble(this);
    }

    protected override void OnFrame()
    {
        bool isVisible = _targetVisibility && !UITipBubblesController.Instance.IsTipCovered(this) && !InterfaceNeighbours.World.IsPointingBehind(Place, Owner.Parent);
        if (_currentVisibility == isVisible)
            return;
        _currentVisibility = isVisible;
        if (_currentVisibility)
            StartRoutine(Appear());
        else
            ScaleDown(SCALE_DOWN_TIME, Ease.InExpo);
    }

    private static void SetSprite(Image? image, Sprite? sprite)
    {
        image.Alive()?.Sprite = sprite;
    }

    private void Translate()
    {
        if (Setup is not null)
            SetText();
    }

    private IEnumerator<Wait> Appear()
    {
        yield return Wait.Seconds(Delay);
        if (_currentVisibility)
            ScaleUp(SCALE_UP_TIME + Random.Shared.NextSingle() * (SCALE_UP_TIME_MAX - SCALE_UP_TIME), Ease.OutElastic);
    }
}

/// <summary>One look of a tip bubble.</summary>
public sealed class TipBubbleSkin
{
    public string SkinKey = "";
    public Sprite? BackgroundSprite;
    public Sprite? CornerSprite;
}
