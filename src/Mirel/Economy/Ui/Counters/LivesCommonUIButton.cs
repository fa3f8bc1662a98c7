using System.Globalization;
using UI.Setup.MainUI;

namespace UI;

/// <summary>The player's lives and when the next one comes back, or how long they are endless.</summary>
public sealed class LivesCommonUIButton : UIMainButton<LivesCommonButton>
{
    [Authored] private Text? _countText;

    /// <summary>Leads to more lives.</summary>
    [Authored] private SceneObject? _plusIcon;

    [Authored] private Button? _selfButton;
    [Authored] private Image? _endlessLivesIcon;
    [Authored] private Text? _timer;
    [Authored] private UIScaleBounce? _bounce;

    private bool _isPassive;
    private bool _canBePressed;
    private bool _isLivesEndless;
    private int _displayedAmount = -1;
    private int? _shownSeconds;

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    public void Show(bool needToShow, UIPanelState state, bool canBePressed)
    {
        (_isPassive, _canBePressed) = (state.HasFlag(UIPanelState.Passive), canBePressed && InterfaceNeighbours.Match3.OpenLives is not null);
        _displayedAmount = Portfolio.GetLivesCount();
        RefreshView();
        Show(needToShow);
    }

    public void UpdateLives(int count)
    {
        if (count == _displayedAmount)
            return;
        _displayedAmount = count;
        RefreshView();
    }

    public void RefreshValues()
    {
        Portfolio.UpdateLivesRestore();
        _isLivesEndless = AbilitiesManager.Instance.IsEndlessLives;
        RefreshView();
    }

    public void ShowAsEndlessLives()
    {
        _isLivesEndless = true;
        RefreshView();
    }

    public void BounceImpulse() => _bounce.Alive()?.Impulse();

    public Vector2? GetDropPosition()
    {
        Owner.Parent?.Area?.LayOut();
        return RestingPlaceOf(_endlessLivesIcon.Alive()?.Owner ?? _countText.Alive()?.Owner);
    }

    protected override void Init()
    {
        Unsubscribe();
        Portfolio.OnLivesChanged += UpdateLives;
        AbilitiesManager.Instance.StateUpdate += RefreshValues;
        Localization.Instance.OnLocalizationUpdate += RefreshView;
        RefreshValues();
        UpdateLives(Portfolio.GetLivesCount());
    }

    protected override void OnButtonClickWhenReady() => InterfaceNeighbours.Match3.OpenLives?.Invoke();

    protected override void OnFrame() => UpdateTimer();

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        Portfolio.OnLivesChanged -= UpdateLives;
        AbilitiesManager.Instance.StateUpdate -= RefreshValues;
        Localization.Instance.OnLocalizationUpdate -= RefreshView;
    }

    private void RefreshView()
    {
        _selfButton.Alive()?.Enabled = _canBePressed;
        _plusIcon.Alive()?.Active = _canBePressed && !_isPassive && !_isLivesEndless && Portfolio.IsLiveRestoring;
        _countText.Alive()?.Value = _isLivesEndless ? "" : _displayedAmount.ToString(CultureInfo.InvariantCulture);
        _endlessLivesIcon.Alive()?.Owner.Active = _isLivesEndless;
        _shownSeconds = null;
        UpdateTimer();
    }

    private void UpdateTimer()
    {
        int seconds = SecondsToTell();
        if (seconds == _shownSeconds || _timer.Alive() is not { } timer)
            return;
        _shownSeconds = seconds;
        timer.Value = _isLivesEndless
            ? seconds < 1 ? "" : StringFormatter.GetFormattedTime(seconds, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays)
            : seconds < 0 ? Localization.String("match3.lives.full") : $"{seconds / 60}:{seconds % 60:00}";
    }

    /// <summary>-1 when all lives are there.</summary>
    private int SecondsToTell()
    {
        if (_isLivesEndless)
            return AbilitiesManager.Instance.TimeLeft(Abilities.endless_lives);
        Portfolio.UpdateLivesRestore();
        return Portfolio.IsLiveRestoring ? int.Max(0, Portfolio.LifeRestoreTime + 1 - SynchronousDateTime.UtcNowTimeStamp) : -1;
    }
}
