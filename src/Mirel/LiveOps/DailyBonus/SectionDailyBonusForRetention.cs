using UI.Setup.DailyBonusForRetention;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Opens the gifts. Its badge says that one can be taken.</summary>
public sealed class DailyBonusForRetentionUIButton : RoundUIButton<DailyBonusForRetentionButton>
{
    protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(DailyBonus.Create());
}

/// <summary>
/// The row of gifts. A tap anywhere tears the cover off today's, the next one takes it, and who closes the window gets it as
/// well. After a missed day the player first decides whether to win that back.
/// </summary>
public sealed class SectionDailyBonusForRetention : WindowSection<DailyBonus>
{
    /// <summary>The first one is copied for each further day.</summary>
    [Authored] private List<DailyBonusForRetentionRewardItem> _rewards = [];

    /// <summary>Lies behind all days, so that none of them cuts today's rays off.</summary>
    [Authored] private Image? _shine;

    [Authored] private Button _fullScreenButton;
    [Authored] private Text? _description;
    [Authored] private UIButtonHolder? _takeButtonHolder;

    private DailyBonusForRetentionRewardItem? _currentReward;
    private bool _isClosing;

    private static DailyBonusForRetentionManager Manager => DailyBonusForRetentionManager.Instance;

    public override void InitWith(DailyBonus? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        ShowDays();
    }

    /// <summary>Another window that came in between has stopped the farewell: it goes on.</summary>
    public override void OnShow()
    {
        base.OnShow();
        if (_isClosing && _currentReward.Alive() is { } current)
            StartRoutine(current.ProcessAllStatesToEnd());
    }

    /// <summary>Today's gift is taken before the window goes. About a missed day the player can also decide later.</summary>
    public override void OnCloseButtonPressed()
    {
        if (_isClosing)
            return;
        if (_currentReward.Alive() is not { } current)
        {
            base.OnCloseButtonPressed();
            return;
        }
        BeginFarewell();
        StartRoutine(current.ProcessAllStatesToEnd());
    }

    public override void CloseWindowAnimated()
    {
        if (IsAnimating)
            return;
        StopListening();
        base.CloseWindowAnimated();
    }

    protected override void OnCreateSection()
    {
        StopListening();
        _fullScreenButton.Click.Add(OnScreenTap);
        Manager.OnUpdate += Close;
    }

    protected override void OnDestroySection()
    {
        StopListening();
        Forget(_currentReward);
    }

    private void StopListening()
    {
        _fullScreenButton.Click.Clear();
        Manager.OnUpdate -= Close;
    }

    private void ShowDays()
    {
        Forget(_currentReward);
        _currentReward = null;
        DisableAllListItems(_rewards);
        var missed = Manager.MissedDay;
        int missedIndex = missed is null ? -1 : Manager.Days.IndexOf(missed);
        for (int i = 0; i < Manager.Days.Count; i++)
        {
            var day = Manager.Days[i];
            var cell = GetListItem(_rewards, i);
            cell.Owner.Active = true;
            if (missed is not null)
            {
                cell.InitMissed(day, i - missedIndex, WinBack);
                continue;
            }
            cell.Init(day);
            if (cell.IsClaimReady)
                _currentReward = cell;
        }
        if (_currentReward.Alive() is { } current)
        {
            current.OnUncovered += ShowCaption;
            current.OnReceiveStart += OnReceiveStart;
            current.OnReceived += Leave;
        }
        if (missed is not null)
            SetHeaderText(Localization.String("mobile.dailybonus.missed.header"));
        if (_description.Alive() is { } description)
            description.Value = missed is not null ? Localization.String("mobile.dailybonus.missed.description")
                : Manager.IsDescriptionNeeded ? Localization.String(Manager.GetDescriptionKey) : "";
        ShineOnToday();
        ShowCaption();
    }

    private void ShineOnToday()
    {
        if (_shine.Alive()?.Owner is not { Parent: { } row } shine)
            return;
        shine.Active = _currentReward.IsAlive();
        if (_currentReward.Alive() is not { } current)
            return;
        row.Area!.LayOut();
        shine.LocalPosition = current.Owner.LocalPosition;
    }

    private void ShowCaption()
    {
        string key = Manager.MissedDay is not null ? "mobile.dailybonus.again.button"
            : _currentReward.Alive() is not { } current ? "mobile.ok"
            : current.IsCovered ? "mobile.dailybonus.open.button"
            : "mobile.dailybonus.claim.button";
        if (_takeButtonHolder.Alive()?.GetOrInstantiate() is not { } button)
            return;
        button.InitWith(OnTap, Localization.String(key));
        button.Interactable = _currentReward.Alive() is not { IsUncovering: true };
    }

    /// <summary>Nobody gives a missed day up by accident.</summary>
    private void OnScreenTap()
    {
        if (Manager.MissedDay is null)
            OnTap();
    }

    private void OnTap()
    {
        if (_isClosing)
            return;
        if (Manager.MissedDay is not null)
        {
            if (!IsTooEarly)
                BeginAgain();
            return;
        }
        if (_currentReward.Alive() is not { } current)
        {
            OnCloseButtonPressed();
            return;
        }
        current.ProcessNextState();
        if (!current.IsReceiving)
            ShowCaption();
    }

    private void BeginAgain()
    {
        Manager.DeclineRestore();
        SetHeaderText(Localization.String("mobile.dailybonus.header"));
        ShowDays();
    }

    /// <summary>The window stays, and shows the day that the player has won back.</summary>
    private void WinBack()
    {
        if (IsTooEarly || Manager.MissedDay is not { } missed)
            return;
        Manager.OnUpdate -= Close;
        Manager.Restore(missed, static _ => { });
        Manager.OnUpdate += Close;
        if (Manager.MissedDay is not null)
            return;
        SetHeaderText(Localization.String("mobile.dailybonus.header"));
        ShowDays();
    }

    private void OnReceiveStart()
    {
        BeginFarewell();
        StopListening();
    }

    private void BeginFarewell()
    {
        _isClosing = true;
        ButtonClose.Alive()?.Interactable = false;
        _takeButtonHolder.Alive()?.SetActive(false);
    }

    /// <summary>Also when others have covered it again and again before it had opened: nobody would ask it to close a second time.</summary>
    private void Leave()
    {
        if (IsAnimating)
            Close();
        else
            CloseWindowAnimated();
    }

    private void Forget(DailyBonusForRetentionRewardItem? cell)
    {
        if (cell.Alive() is not { } listened)
            return;
        listened.OnUncovered -= ShowCaption;
        listened.OnReceiveStart -= OnReceiveStart;
        listened.OnReceived -= Leave;
    }
}
