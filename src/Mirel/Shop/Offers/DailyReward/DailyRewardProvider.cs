namespace Offers;

/// <summary>
/// Knows what a past offer gives today. A day begins at the config's time of day, on the player's clock; what isn't taken on
/// its day is lost. Times are Unix seconds.
/// </summary>
public sealed class DailyRewardProvider
{
    private const int SECONDS_IN_DAY = 86_400;

    private readonly int _startTime;
    private int _lastUsageTime;

    /// <summary>The day whose gift was taken last.</summary>
    private GiftDay _last;
    private Timer? _timer;
    private bool _completed;

    private DailyRewardProvider(JConfigDailyDeliveryReward config, string? offerId, int startTime)
    {
        (Config, OfferId, _startTime, _lastUsageTime, _last) = (config, offerId, startTime, startTime, new GiftDay(0, startTime));
        UpdateTime = int.Clamp(config.UpdateTime, 0, SECONDS_IN_DAY - 1);
    }

    public JConfigDailyDeliveryReward Config { get; }

    /// <summary>The offer that has brought it.</summary>
    public string? OfferId { get; }

    public string? Id => Config.Self;

    public IOffer? Offer => OffersModel.Instance.GetOffer(OfferId);

    public int UpdateTime { get; }

    public int RewardsCount => Config.GetRewardCount();

    public bool IsActive => !_completed && DaysLeft > 0;

    public bool HasPendingRewards => IsActive && Today.Gift > _last.Gift;

    /// <summary>Today included.</summary>
    public int DaysLeft => int.Max(0, RewardsCount + 1 - Today.Gift);

    /// <summary>From 0.</summary>
    public int CurrentDay => int.Max(0, Today.Gift - 1);

    /// <summary>In crystals; 0 when there is nothing to take now.</summary>
    public int CurrentReward => HasPendingRewards ? Config.GetReward(CurrentDay) : 0;

    public int NextReward => !IsActive ? 0 : Config.GetReward(Today.Gift - (HasPendingRewards ? 1 : 0));

    /// <summary>In seconds.</summary>
    public int TimeToNextReward => !IsActive || HasPendingRewards ? 0 : Today.FindEnd(Days) - Now;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    private LocalDay Days => new(TimeZoneInfo.Local, Hour: 0, UpdateTime);

    private GiftDay Today => _last.FindToday(Days, Now, most: RewardsCount + 1);

    /// <summary>One that begins now.</summary>
    public static DailyRewardProvider Create(JConfigDailyDeliveryReward config, string offerId)
    {
        var created = new DailyRewardProvider(config, offerId, Now);
        created.Save();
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
        // Nobody waits longer because the clock was set back since the last game: whole days keep the time of day.
        int setBack = SaveFacade.Instance.SecondsSetBack / SECONDS_IN_DAY * SECONDS_IN_DAY;
        var restored = new DailyRewardProvider(config, cachedData.OfferId, int.Max(0, cachedData.StartTime - setBack))
        {
            _lastUsageTime = int.Max(0, cachedData.LastUsage - setBack),
            _completed = cachedData.Completed,
        };
        restored._last = cachedData.Day > 0 ? new GiftDay(cachedData.Gift, int.Max(0, cachedData.Day - setBack)) : restored.FindLastInOlderSave();
        if (setBack > 0)
            restored.Save();
        restored.Activate();
        return restored;
    }

    /// <summary>In whole days.</summary>
    public static int GetIntervalInDays(int start, int end = 0) => int.Max(0, (end == 0 ? Now : end) - start) / SECONDS_IN_DAY;

    /// <returns>The crystals that the player gets now; 0 when there is nothing to take.</returns>
    public int ClaimBonus()
    {
        if (!HasPendingRewards)
            return 0;
        int reward = CurrentReward;
        bool isLast = DaysLeft == 1;
        (_last, _lastUsageTime) = (Today, Now);
        Save();
        if (isLast)
            Complete();
        else
            SetUpTimer();
        return reward;
    }

    private void Activate()
    {
        if (DaysLeft == 0)
            Complete();
        else if (!HasPendingRewards)
            SetUpTimer();
    }

    /// <summary>Days had 24 hours each there, from the first one on, and a gift was taken up to a second after its time.</summary>
    private GiftDay FindLastInOlderSave()
    {
        if (_lastUsageTime <= _startTime)
            return new GiftDay(0, _startTime);
        int first = Days.NextStart(_startTime - 1);
        int days = GetIntervalInDays(first, _lastUsageTime - 1);
        return new GiftDay(days + 1, first + (days * SECONDS_IN_DAY));
    }

    private void SetUpTimer()
    {
        if (_timer is not null)
            return;
        _timer = new Timer(OnTimer);
        _timer.SetFireDate(Today.FindEnd(Days));
    }

    private void OnTimer()
    {
        _timer = null;
        if (DaysLeft == 0)
            Complete();
        else
            TellUpdate();
    }

    private void Complete()
    {
        _timer?.Terminate();
        _timer = null;
        _completed = true;
        TellUpdate();
        SaveFacade.UserInfo.DailyBonusOffer = null;
    }

    private void TellUpdate() => OffersModel.Instance.Dispatch(new OfferEvent(OfferEventCode.DailyProviderUpdate, Offer));

    private void Save() => SaveFacade.UserInfo.DailyBonusOffer = new TokenCachedDailyBonusFromOffer
    {
        Id = Id,
        StartTime = _startTime,
        LastUsage = _lastUsageTime,
        Gift = _last.Gift,
        Day = _last.Begin,
        OfferId = OfferId,
        Completed = _completed,
    };
}
