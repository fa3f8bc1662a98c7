using System.Globalization;
using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>How far a story is. The castle at its end lights up by the same share.</summary>
public sealed class MainLineProgressUIButton : UIMainButton<MainLineProgressButton>
{
    private const float AppearTime = 0.3f, FillTime = 1.6f;

    [Authored] private Slider _slider;
    [Authored] private Text? _description;
    [Authored] private Image? _icon;
    [Authored] private Text _count;

    /// <summary>The lit castle, over the dark one.</summary>
    [Authored] private Image _prizeIcon;

    /// <summary>Turns behind it.</summary>
    [Authored] private SceneObject _prizeLight;

    private GlobalQuestLine? _currentQuestLine;
    private int _currentCount, _needCount, _maxCount = 1;

    /// <summary>Counts down.</summary>
    private float _animationTimer;
    private Action? _onAnimationEndAction;

    public void SetParams(int current, int max, GlobalQuestLine questLine)
    {
        (_currentCount, _needCount, _maxCount, _currentQuestLine, _animationTimer) = (current, current, max, questLine, 0);
        Tween.Cancel(_prizeIcon.Owner);
        Tween.Cancel(_prizeLight);
        SetProgressOnLabel(current, max);
        SetVisual();
    }

    /// <summary>Goes on from what it shows.</summary>
    public void SetProgressAnimated(Action? onAnimationEnd, int current)
    {
        if (current == _needCount)
        {
            onAnimationEnd?.Invoke();
            return;
        }
        (_needCount, _animationTimer, _onAnimationEndAction) = (current, FillTime, onAnimationEnd);
        SetProgressOnLabel(_currentCount, _maxCount);
    }

    public void SetProgressOnLabel(float current, int max)
    {
        if (max <= 0)
            return;
        float share = current / max;
        _slider.Value = _prizeIcon.FillAmount = share;
        _count.Value = string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(share * 100)}%");
    }

    public void SetVisual()
    {
        if (_icon.Alive() is not { } icon || _description.Alive() is not { } description || _currentQuestLine?.QuestLine is not { } questLine)
            return;
        description.Value = Localization.String(questLine.Title ?? "");
        ImageLoader.Instance.SetSpriteToImageIfPresent(icon, questLine.Lib?.Icon);
    }

    /// <summary>It only tells.</summary>
    public override void OnButtonClick() { }

    protected override void Init()
    {
        Owner.LocalScale = new Vector3(0.001f);
        Tween.Scale(Owner, 1, AppearTime).Ease(Curve.EaseInOut).InRealTime();
    }

    protected override void OnFrame()
    {
        if (_animationTimer <= 0)
            return;
        _animationTimer = Math.Max(0, _animationTimer - Time.RealDelta);
        SetProgressOnLabel(float.Lerp(_currentCount, _needCount, 1 - _animationTimer / FillTime), _maxCount);
        if (_animationTimer > 0)
            return;
        _currentCount = _needCount;
        Once.Tell(ref _onAnimationEndAction);
    }
}
