using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>
/// Introduces a questline that the player can take on, or prolong. When its state changes, also while another window lies
/// over this one, it shows the new state.
/// </summary>
public abstract class AbstractQuestLineSection<TSetup> : QuestlineSection<TSetup> where TSetup : AbstractGlobal
{
    [Authored] private UITimerPanelHolder _timerHolder;

    /// <summary>The time alone, without its caption.</summary>
    [Authored] private bool _shortTimeFormat;

    private Action? _accepted;
    private int _shownSeconds;

    [AlwaysAlive]
    protected GlobalQuestLine Questline { get; private set; } = null!;

    private TokenQuestLine Settings => Questline.QuestLineSettings;

    /// <summary>It was withdrawn, perhaps while this window shows.</summary>
    private bool IsSeasonOver => Questline.CurrentState == QuestLineStateEnum.Locked && Settings.IsDisappeared;

    private bool NeedShowTime => Settings.HasTimeLimit && Questline is { IsExpired: false, CurrentState: not QuestLineStateEnum.Locked };

    public override void InitWith(TSetup? setup)
    {
        if (setup is not null)
            (Questline, _accepted) = (setup.Questline, setup.OnAccept);
        base.InitWith(setup);
    }

    public override void OnShow()
    {
        base.OnShow();
        Manager.QuestLineStateChanged += OnQuestLineStateChange;
        Manager.SetQuestLineViewed(Questline);
    }

    public override void OnHide()
    {
        Manager.QuestLineStateChanged -= OnQuestLineStateChange;
        base.OnHide();
    }

    /// <summary>For buttons of a template: whatever lies under the window shows again.</summary>
    public virtual void BackToProgressWindow() => Close();

    /// <inheritdoc cref="BackToProgressWindow"/>
    public virtual void SetSpriteToButton(Button button, Sprite sprite) => button.Get<Image>()?.Sprite = sprite;

    protected override void SetVariables()
    {
        var config = Questline.QuestLine;
        bool isLocked = Questline.CurrentState == QuestLineStateEnum.Locked;
        string description = IsSeasonOver ? "mobile.window.expired.event.description"
            : isLocked && config.Messages?.Error is { } error ? error.TextKey ?? "" : config.Description ?? "";
        List<TokenReward> rewards = isLocked ? []
            : !Questline.IsExpired ? config.RewardList
            : Settings.Prolong is { } prolong ? [new TokenReward(PortfolioManager.RESOURCES_CRYSTAL, prolong.Price)]
            : [];
        ShowQuestline(config, Localization.String(description), "mobile.window.adventure.autostart.reward.title", rewards);
        if (Questline.IsExpired)
            SetRewardTitle(DescribeProlongation());
        SetSubTitle(!Questline.IsAvailable ? ""
            : SaveFacade.Quests.IsQuestLineViewed(Questline.Name) ? Localization.String("ui.questline.available")
            : Localization.String("ui.questline.new"));
        _timerHolder.Show(NeedShowTime, onlyElement: false);
        _shownSeconds = -1;
        ShowTime();
    }

    protected sealed override void SetButtons()
    {
        if (IsSeasonOver)
            SetMainButton(Localization.String("mobile.ok"), CloseWindowAnimated);
        else
            SetOfferButton();
    }

    protected abstract void SetOfferButton();

    protected override void OnFrame() => ShowTime();

    protected void AcceptAndClose()
    {
        if (Questline.Type == QuestLineTypeEnum.SpecialQuestLine)
        {
            if (Questline.IsAvailable)
                Accept();
            Close();
            return;
        }
        Accept();
        Close();
        InterfaceController.Instance.CloseWindow<Navigation>();
    }

    protected void Prolong() => Prolongation.Offer(Questline, Close);

    private void Accept()
    {
        if (Questline.Type == QuestLineTypeEnum.SideQuestLine && !Manager.HaveFreeSideQuestLineSlot())
        {
            InterfaceController.Instance.ShowWindow(new LimitReached());
            return;
        }
        Questline.Accept();
        Once.Tell(ref _accepted);
    }

    private string DescribeProlongation() => Settings.Prolong is { } prolong
        ? Localization.String("mobile.window.expired.adventure.extend.title", "days", $"{prolong.Duration} {StringFormatter.GetDays(prolong.Duration)}")
        : Localization.String("mobile.window.expired.event.description");

    /// <summary>Before it starts, all the time it will have.</summary>
    private void ShowTime()
    {
        if (!NeedShowTime)
            return;
        int seconds = Questline.HasEndTime && Questline.TimeLeft is > 0 and var left && left < Settings.DurationSec ? left : Settings.DurationSec;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        string time = StringFormatter.GetFormattedTime(seconds, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays);
        _timerHolder.GetOrInstantiate()?.SetText(_shortTimeFormat ? time : $"{Localization.String("mobile.limit.quest.lines.timelimit.message")} : {time}");
    }

    private void OnQuestLineStateChange(GlobalQuestLine questLine)
    {
        if (questLine != Questline)
            return;
        SetVariables();
        SetButtons();
    }
}

/// <summary>The player has asked for it.</summary>
public sealed class SectionQuestLineStart : AbstractQuestLineSection<Start>
{
    protected override void SetOfferButton()
    {
        bool isSpecial = Questline.Type == QuestLineTypeEnum.SpecialQuestLine;
        string ok = Localization.String("mobile.ok");
        switch (Questline.CurrentState)
        {
            case QuestLineStateEnum.Expired:
                SetMainButton(ok, Prolong);
                break;
            case QuestLineStateEnum.Active when !isSpecial:
            case QuestLineStateEnum.Locked:
                SetMainButton("", null);
                break;
            default:
                SetMainButton(isSpecial ? ok : Localization.String("custom.150"), AcceptAndClose);
                break;
        }
    }
}

/// <summary>It has come by itself, so the back key does not close it.</summary>
public sealed class SectionQuestLineAutoStart : AbstractQuestLineSection<Autostart>
{
    public override void OnShow()
    {
        AudioManager.PlaySound(SoundEnum.QLAutoStart);
        base.OnShow();
        new TrackOpenAutoStartQuestLineCommand(Questline.Name).Execute();
    }

    public override void OnBackButtonPressed() { }

    protected override void SetOfferButton() => SetMainButton(Localization.String("custom.150"), AcceptAndClose);
}
