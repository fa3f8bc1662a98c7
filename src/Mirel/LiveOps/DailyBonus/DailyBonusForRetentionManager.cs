using KontagentCustomEvents;
using Mirel.Tutorial;
using UI;
using UI.Setup.DailyBonusForRetention;
using UI.Setup.MainUI;

namespace Mirel.LiveOps;

/// <summary>
/// A gift for every day on which the player comes back. Taking one starts the wait for the next, which is there when a new
/// day begins. Who misses a day begins again, or wins it back for crystals; after the last gift comes the first.
/// </summary>
public sealed class DailyBonusForRetentionManager : UnlockableMainUIPanelController<DailyBonusForRetentionManager, DailyBonusForRetentionButton>
{
    private readonly Timer _dayBegins;
    private readonly Timer _dayEnds;
    private DailyBonusForRetentionUIButton? _button;

    /// <summary>Who has put the decision off is asked again by the next game, not by each free moment.</summary>
    private TokenDailyBonusForRetentionDay? _askedAbout;

    public DailyBonusForRetentionManager() => (_dayBegins, _dayEnds) = (new Timer(UpdateStates), new Timer(UpdateStates));

    /// <summary>Whatever there was to take may have changed.</summary>
    public event Action? OnUpdate;

    public static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public int NextDay => Day.NextStart(Now);

    public List<TokenDailyBonusForRetentionDay> Days => Config.Days;

    public TokenDailyBonusForRetentionDay FirstDay => Days[0];

    public TokenDailyBonusForRetentionDay LastDay => Days[^1];

    public static int LastClaimedDay => SaveFacade.DailyBonus.LastClaimedDay;

    /// <summary>The one that can be taken next.</summary>
    public TokenDailyBonusForRetentionDay? NextReward { get; private set; }

    /// <summary>The one that was not taken in time, as long as it can be won back.</summary>
    public TokenDailyBonusForRetentionDay? MissedDay { get; private set; }

    public bool IsClaimReady => Days.Exists(static day => day.IsClaimReady);

    /// <summary>In seconds; negative once it is there.</summary>
    public static int TimeLeftForNextReward => SaveFacade.DailyBonus.ReadyTime - Now;

    public string GetDescriptionKey => Config.Description;

    public bool IsDescriptionNeeded => Config.Description.Length > 0;

    public bool IsNeedShowUI => Config.Active && IsFeatureStarted
        && (Config.ShowAtFirstSession || !SaveFacade.IsFirstGameSession)
        && (Config.ShowOnLocation || !InterfaceNeighbours.Course.IsLocationActive);

    public bool IsNeedShowButton => IsNeedShowUI && Config.IsNeedButton && IsActiveInInterface;

    public bool IsNeedNotification => Config.Active && IsFeatureStarted && LastClaimedDay > 0;

    private JConfigDailyBonusForRetention Config => field ??= ReadConfig();

    private LocalDay Day => new(TimeZoneInfo.Local, Config.NextRewardHour);

    /// <summary>Finds out what can be taken now.</summary>
    public void SetupVars()
    {
        (NextReward, MissedDay) = (null, null);
        if (!Config.Active || Days.Count == 0)
            return;
        foreach (var day in Days)
            (day.IsClaimed, day.IsClaimReady, day.IsToday, day.IsTomorrow) = (false, false, false, false);

        var saved = SaveFacade.DailyBonus;
        if (saved.ReadyTime == 0)
        {
            SetupFirstDay();
        }
        else if (Now < saved.ReadyTime)
        {
            RestoreMarks(saved.Day);
            MarkToday(LastClaimedDay - 1);
        }
        else if (Now >= Day.EndOf(saved.ReadyTime) && saved.Day != FirstDay.ID && !SaveFacade.UserInfo.IsClockChanged)
        {
            BreakStreak(Days.Find(day => day.ID == saved.Day));
        }
        else
        {
            RestoreMarks(saved.Day);
            if (NextReward == FirstDay)
                Days.ForEach(static day => day.IsClaimed = false);
            NextReward!.IsClaimReady = true;
            MarkToday(LastClaimedDay);
        }
        ScheduleTimers();
    }

    public void UpdateStates()
    {
        SetupVars();
        RefreshUI();
        OnUpdate?.Invoke();
    }

    /// <summary>Shows the gifts when one can be taken.</summary>
    public void CheckDailyBonus()
    {
        RefreshUI();
        if (!IsNeedShowUI || !IsClaimReady || TutorialsManager.Instance.IsAnyTutorialActive() || (MissedDay is not null && MissedDay == _askedAbout))
            return;
        _askedAbout = MissedDay;
        new TrackDailyBonusWindowCommand(TrackDailyBonusWindowCommand.WindowEvent.Open).Execute();
        InterfaceController.Instance.ShowWindow(DailyBonus.Create());
    }

    /// <param name="preparedReward">In place of what the day would roll.</param>
    /// <returns>What the player has got; empty when there was nothing to take.</returns>
    public List<TokenReward> Claim(TokenDailyBonusForRetentionDay day, List<TokenReward>? preparedReward = null)
    {
        if (!day.IsClaimReady)
            return [];
        if (day == FirstDay)
            Days.ForEach(static other => other.IsClaimed = false);
        else if (day == LastDay)
            FirstDay.IsClaimed = false;
        (day.IsClaimed, day.IsClaimReady) = (true, false);
        var reward = preparedReward ?? PortfolioManager.GetSortedDropItemsByChance(day.RewardList);
        SaveFacade.Instance.KeepTogether(() =>
        {
            // What the gift sets off may ask for it again.
            PrepareNextDay();
            SaveFacade.DailyBonus.SetClaimedReward(day.ID, reward);
            PortfolioManager.Instance.AddItemsWithoutDrop(reward, $"DailyBonus for day {day}", ItemTypeEnum.GRIND);
        });
        new TrackDailyBonusWindowCommand(TrackDailyBonusWindowCommand.WindowEvent.Receive, day.ID).Execute();
        new TrackInventoryReceivePrizeListCommand<TokenReward>(reward, PrizeSourceType.Daily_Bonus, day.ID).Execute();
        UpdateStates();
        return reward;
    }

    /// <summary>Buys a missed day back: it can be taken now.</summary>
    /// <param name="callback">Gets whether it was bought. While the player is asked about crystals it waits.</param>
    public void Restore(TokenDailyBonusForRetentionDay day, Action<bool>? callback)
    {
        int price = day.RestorePrice;
        if (price == TokenDailyBonusForRetentionDay.INVALID_RESTORE_PRICE)
        {
            callback?.Invoke(false);
            return;
        }
        int shortage = price - PortfolioManager.Instance.CrystalsCount;
        if (shortage > 0)
        {
            InterfaceController.Instance.ShowWindow(UI.Setup.Error.NotEnoughCrystals.Create(() =>
            {
                InterfaceNeighbours.Bank.ExecuteShortage(new PaymentSource("daily_bonus", day.ID), shortage);
                callback?.Invoke(false);
            }));
            return;
        }
        SaveFacade.Instance.KeepTogether(() =>
        {
            SaveFacade.DailyBonus.SetTotalDayData(Days.IndexOf(day), day.ID, Now);
            if (PortfolioManager.Instance.Spend(ECurrency.Crystals, price) is { } spent)
                new TrackSpendCurrencyCommand(spent, new PaymentSource("daily_bonus", day.ID, "")).Execute();
        });
        UpdateStates();
        callback?.Invoke(true);
    }

    /// <summary>The player begins again with the first day.</summary>
    public void DeclineRestore()
    {
        SetupFirstDay();
        SetupVars();
    }

    public void RefreshUI()
    {
        if (_button.Alive() is not { } button)
            return;
        button.Show(IsNeedShowButton);
        button.SetNews(IsClaimReady);
    }

    protected override void Init()
    {
        var button = InterfaceController.Instance.ShowUIButton(DailyBonusForRetentionButton.Create(), isShow: true) as DailyBonusForRetentionUIButton;
        button?.HideInstant();
        _button = button;
        SetupVars();
    }

    protected override void ChangePanelState(bool needShowPanel) => RefreshUI();

    protected override void OnDestroyed()
    {
        _dayBegins.Terminate();
        _dayEnds.Terminate();
        base.OnDestroyed();
    }

    private static JConfigDailyBonusForRetention ReadConfig() =>
        ConfigManager.FindConfig<JConfigDailyBonusForRetention>(JConfigDailyBonusForRetention.CONFIG_NAME)
        ?? new JConfigDailyBonusForRetention { Active = false };

    private void SetupFirstDay()
    {
        SaveFacade.DailyBonus.SetTotalDayData(0, FirstDay.ID, Now);
        OfferFirstDay();
    }

    private void OfferFirstDay()
    {
        NextReward = FirstDay;
        FirstDay.IsClaimReady = true;
        MarkToday(0);
    }

    /// <summary>A day that can be won back stays in the save until the player has decided.</summary>
    private void BreakStreak(TokenDailyBonusForRetentionDay? missed)
    {
        if (missed is null or { RestorePrice: TokenDailyBonusForRetentionDay.INVALID_RESTORE_PRICE })
        {
            SetupFirstDay();
            return;
        }
        MissedDay = missed;
        OfferFirstDay();
    }

    /// <summary>All before the day that comes next were taken. When that is the first one again, all others.</summary>
    private void RestoreMarks(string nextDay)
    {
        NextReward = Days.Find(day => day.ID == nextDay) ?? FirstDay;
        int claimed = NextReward != FirstDay ? Days.IndexOf(NextReward) : LastClaimedDay > 0 ? Days.Count : 0;
        for (int i = 0; i < claimed; i++)
            Days[i].IsClaimed = Days[i] != NextReward;
    }

    private void PrepareNextDay()
    {
        int claimed = Days.FindIndex(static day => !day.IsClaimed);
        NextReward = claimed < 0 ? FirstDay : Days[claimed];
        SaveFacade.DailyBonus.SetTotalDayData(claimed <= 0 ? Days.Count : claimed, NextReward.ID, NextDay);
    }

    private void MarkToday(int index)
    {
        if (index < 0)
            return;
        Days[index % Days.Count].IsToday = true;
        Days[(index + 1) % Days.Count].IsTomorrow = true;
    }

    private void ScheduleTimers()
    {
        int ready = SaveFacade.DailyBonus.ReadyTime;
        if (Now >= ready)
            return;
        _dayBegins.SetFireDate(ready);
        _dayEnds.SetFireDate(Day.EndOf(ready));
    }
}
