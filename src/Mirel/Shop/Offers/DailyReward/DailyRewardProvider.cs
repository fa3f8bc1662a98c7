namespace Offers;

/// <summary>
/// Knows what a past offer gives today. A day begins at the config's time of day, on the player's clock; what isn't taken on
/// its day is lost. Times are Unix seconds.
/// </summary>
public sealed class DailyRewardProvider
{
    private const int SECONDS_IN_DAY = 86_400;

    private readonly TokenCachedDailyBonusFromOffer _saved;
    private Timer? _timer;

    private DailyRewardProvider(JConfigDailyDeliveryReward config, TokenCachedDailyBonusFromOffer saved)
    {
        (Config, _saved) = (config, saved);
        UpdateTime = int.Clamp(config.UpdateTime, 0, SECONDS_IN_DAY - 1);
    }

    public JConfigDailyDeliveryReward Config { get; }

    /// <summary>The offer that has brought it.</summary>
    public string? OfferId => _saved.OfferId;

    public string? Id => Config.Self;

    public IOffer? Offer => OffersModel.Instance.GetOffer(OfferId);

    public int UpdateTime { get; }

    public int RewardsCount => Config.GetRewardCount();

    public bool IsActive => FindNext() is not null;

    public bool HasPendingRewards => FindNext() is { } next && next.Begin <= Now;

    /// <summary>Today included.</summary>
    public int DaysLeft => int.Max(0, RewardsCount + 1 - Today.Gift);

    /// <summary>From 0.</summary>
    public int CurrentDay => int.Max(0, Today.Gift - 1);

    /// <summary>In crystals; 0 when there is nothing to take now.</summary>
    public int CurrentReward => HasPendingRewards ? Config.GetReward(CurrentDay) : 0;

    public int NextReward => FindNext() is { } next ? Config.GetReward(next.Gift - 1) : 0;

    /// <summary>In seconds.</summary>
    public int TimeToNextReward => FindNext() is { } next ? int.Max(0, next.Begin - Now) : 0;

    /// <summary>By its own clock. Whole days keep the time of day.</summary>
    private int Now => SynchronousDateTime.UtcNowTimeStamp + DaysBehind;

    private int DaysBehind => (_saved.Clock.Behind + (SECONDS_IN_DAY / 2)) / SECONDS_IN_DAY * SECONDS_IN_DAY;

    private LocalDay Days => new(TimeZoneInfo.Local, Hour: 0, UpdateTime);

    private GiftDay Today => Last.FindToday(Days, Now, most: RewardsCount + 1);

    /// <summary>The day whose gift was taken last, unless a clock that was ahead made it so.</summary>
    private GiftDay Last => _saved.Day <= Now ? new GiftDay(_saved.Gift, _saved.Day) : new GiftDay(0, _saved.StartTime);

    /// <summary>One that begins now.</summary>
    public static DailyRewardProvider Create(JConfigDailyDeliveryReward config, string offerId)
    {
        var created = new DailyRewardProvider(config, new TokenCachedDailyBonusFromOffer { Id = config.Self, OfferId = offerId, Clock = OwnClock.Start() });
        created._saved.StartTime = created._saved.LastUsage = created._saved.Day = created.Now;
        SaveFacade.UserInfo.AddDailyBonus(created._saved);
        created.Activate();
        return created;
    }

    /// <summary>One that has begun earlier; null when its config is gone.</summary>
    public static DailyRewardProvider? Create(TokenCachedDailyBonusFromOffer cachedData)
    {
        var config = JConfigDailyDeliveryReward.Get(cachedData.Id);
        if (config == JConfigDailyDeliveryReward.NULL)
        {
            Log.Error(typeof(DailyRewardProvider), "JConfigDailyDeliveryReward config is null! id =", cachedData.Id);
            return null;
        }
        var restored = new DailyRewardProvider(config, cachedData);
        restored.CompleteOlderSave();
        restored.Activate();
        return restored;
    }

    /// <summary>In whole days.</summary>
    public static int GetIntervalInDays(int start, int end = 0) => int.Max(0, (end == 0 ? SynchronousDateTime.UtcNowTimeStamp : end) - start) / SECONDS_IN_DAY;

    /// <returns>The crystals that the player gets now; 0 when there is nothing to take.</returns>
    public int ClaimBonus()
    {
        if (!HasPendingRewards)
            return 0;
        int reward = CurrentReward;
        (_saved.Gift, _saved.Day) = Today;
        _saved.LastUsage = Now;
        _saved.Taken.Add(_saved.Gift);
        Activate();
        return reward;
    }

    /// <summary>The first gift from today on that wasn't taken.</summary>
    private GiftDay? FindNext()
    {
        for (var day = Today; day.Gift <= RewardsCount; day = day.FindNext(Days))
        {
            if (day.Gift > 0 && !_saved.Taken.Contains(day.Gift))
                return day;
        }
        return null;
    }

    private void Activate()
    {
        if (!IsActive)
            Complete();
        else if (!HasPendingRewards)
            SetUpTimer();
    }

    /// <summary>Before the day of the last gift was kept, days had 24 hours each, from the first one on, and a gift was taken up to a second after its time.</summary>
    private void CompleteOlderSave()
    {
        if (_saved.Day == 0 && _saved.LastUsage > _saved.StartTime)
        {
            int first = Days.NextStart(_saved.StartTime - 1);
            int days = GetIntervalInDays(first, _saved.LastUsage - 1);
            (_saved.Gift, _saved.Day) = (days + 1, first + (days * SECONDS_IN_DAY));
        }
        else if (_saved.Day == 0)
        {
            _saved.Day = _saved.StartTime;
        }
        if (_saved.Taken.Count == 0)
            _saved.Taken.AddRange(Enumerable.Range(1, int.Clamp(_saved.Gift, 0, RewardsCount)));
    }

    private void SetUpTimer()
    {
        if (_timer is not null)
            return;
        _timer = new Timer(OnTimer);
        _timer.SetFireDate(Today.FindNext(Days).Begin - DaysBehind);
    }

    private void OnTimer()
    {
        _timer = null;
        if (IsActive)
            TellUpdate();
        else
            Complete();
    }

    /// <summary>What wasn't taken stays in the save: a clock that was ahead may be right again at the next start.</summary>
    private void Complete()
    {
        _timer?.Terminate();
        _timer = null;
        TellUpdate();
        _saved.Completed = _saved.Taken.Count >= RewardsCount;
        if (_saved.Completed)
            SaveFacade.UserInfo.RemoveDailyBonus(_saved);
    }

    private void TellUpdate() => OffersModel.Instance.Dispatch(new OfferEvent(OfferEventCode.DailyProviderUpdate, Offer));
}
