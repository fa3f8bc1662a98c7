using Kernova.Ad;

namespace Mirel.LiveOps;

/// <summary>A film's place: the row it belongs to, from 0, and its number in there, from 1.</summary>
public readonly record struct FilmNumber(int Complex, int Show);

/// <summary>
/// Films that the player watches for a reward. Whoever wants one asks <see cref="IsVideoAvailable"/>, calls
/// <see cref="ShowVideo"/> and gives the reward when told that the film was seen. Films come in rows with pauses in between.
/// When a film was running as the game ended, its reward follows at the next start.
/// </summary>
[LogSegment(LogSegment.service)]
public sealed class AdsVideoManager : Singleton<AdsVideoManager>
{
    /// <summary>Names the films among all sources of prizes.</summary>
    public const string REWARDED_VIDEO_STR = LanternShowAggregator.AggregatorType + ".REWARDED_VIDEO";

    /// <summary>For so many seconds a film that never answers keeps others from starting.</summary>
    private const int WAIT_SECONDS_BETWEEN_VIDEO_START_AND_NEXT_SHOW = 60;

    private const int START_SHOW_NUMBER = 1;

    private readonly Timer _complexTimer;
    private AdsSegmentsController? _segmentsController;
    private int? _lastUnEndedAdStartTime;
    private bool _isLastFilmOwed;

    public AdsVideoManager() => _complexTimer = new Timer(OnTimer);

    /// <summary>There may be a film now, or none any more.</summary>
    public event Action<bool>? VideoAvailabilityChangedEvent;

    /// <summary>A film was seen to its end. Also gets the request.</summary>
    public event Action<AdTarget, string>? AdShowCompleteEvent;

    /// <summary>A film was left early, or has not even begun.</summary>
    public event Action<AdTarget, string>? AdShowFailedEvent;

    public bool IsInitied { get; private set; }

    public AdsSettingsToken? SettingsToken => _segmentsController?.CurrentSettingsToken;

    public static JConfigAdBonuses AdsBonuses => ConfigManager.GetConfigOrDefault<JConfigAdBonuses>(JConfigAdBonuses.CONFIG_NAME);

    /// <summary>The film that was seen last, or is seen now. Bonuses depend on it.</summary>
    public FilmNumber CurrentFilm { get; private set; } = new(0, START_SHOW_NUMBER);

    public bool IsLoaded => IsInitied && AdAggregatorsFacade.Aggregator.IsVideoAvailable();

    public bool IsCanShowInComplex => User.AdShowCount <= (SettingsToken?.MaxShowsInComplex ?? 0);

    /// <summary>The player has not looked at this row of films yet.</summary>
    public static bool IsRowNew => SaveFacade.MiscInfo.SeenFilmRow != User.AdComplexShowCount;

    private static UserInfoEntry User => SaveFacade.UserInfo;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    private bool IsCanStartNewShow => _lastUnEndedAdStartTime is not { } start || Now > start + WAIT_SECONDS_BETWEEN_VIDEO_START_AND_NEXT_SHOW;

    public bool IsVideoAvailable() => IsLoaded && IsCanShowInComplex;

    /// <summary>Once, at the start.</summary>
    public void Init()
    {
        if (IsInitied)
            return;
        try
        {
            var films = AdAggregatorsFacade.Aggregator;
            films.AdLoaded += OnAdLoaded;
            films.AdRewarded += OnAdRewarded;
            films.AdEnded += OnAdEnded;
            films.Init();
            _segmentsController = new AdsSegmentsController();
            _segmentsController.SegmentUpdated += TellAvailability;
            IsInitied = true;
            if (User.AdTimeForStartNextComplex > 0)
                User.AdTimeForStartNextComplex -= SaveFacade.Instance.SecondsSetBack;
            if (GetDeltaTime() < 1)
                OnTimer();
            else
                _complexTimer.SetFireDate(User.AdTimeForStartNextComplex);
            _isLastFilmOwed = User.OwedAdBonus is not null || IsLastVideoProbablyWasCrashed();
            if (!_isLastFilmOwed)
                User.LastUnrewardedAdStartTime = null;
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>
    /// Once there is a place again: the film that the last game did not survive. Nobody has a window open for it, so its reward
    /// simply arrives.
    /// </summary>
    public void RewardForCrashedVideo()
    {
        if (!_isLastFilmOwed)
            return;
        _isLastFilmOwed = false;
        new TrackAdConversionCommand(AdAction.crash_reward, nameof(AdTarget.interface_v2)).Execute();
        if (User.OwedAdBonus is { } drawn)
        {
            GiveBonus(drawn, isShownByWindow: false);
            return;
        }
        bool isBonus = GetTarget(SaveFacade.MiscInfo.LastVideoRequestId) == AdTarget.interface_v2;
        SaveFacade.Instance.KeepTogether(() =>
        {
            RewardHandler(success: true);
            if (isBonus && DrawBonus() is { } bonus)
                GiveBonus(bonus, isShownByWindow: false);
        });
    }

    /// <param name="requestId">Name of an <see cref="AdTarget"/>, or the id of a chest.</param>
    public void ShowVideo(string requestId)
    {
        if (!IsInitied)
        {
            Log.Error(this, " Call Show Video, but not init yet!");
            return;
        }
        if (!IsCanStartNewShow || !IsLoaded)
        {
            AdShowFailedEvent?.Invoke(GetTarget(requestId), requestId);
            return;
        }
        SaveFacade.MiscInfo.LastVideoRequestId = requestId;
        (_lastUnEndedAdStartTime, User.LastUnrewardedAdStartTime) = (Now, Now);
        if (AdAggregatorsFacade.Aggregator.ShowRewardedVideo())
        {
            // Whatever ends the game during the film, the next start knows of it.
            SaveLoop.SaveTo(SaveFlags.Disk);
            return;
        }
        (_lastUnEndedAdStartTime, User.LastUnrewardedAdStartTime) = (null, null);
        AdShowFailedEvent?.Invoke(GetTarget(requestId), requestId);
    }

    /// <summary>The player still has to choose: if the game ends before <see cref="GiveBonus"/>, the next start gives it.</summary>
    public void OweBonus(TokenReward bonus) => User.OwedAdBonus = bonus;

    /// <summary>Credits what a film has brought, once.</summary>
    /// <param name="isShownByWindow">Otherwise it is seen to arrive in the place.</param>
    public void GiveBonus(TokenReward bonus, bool isShownByWindow)
    {
        SaveFacade.Instance.KeepTogether(() =>
        {
            User.OwedAdBonus = null;
            PortfolioManager.Instance.AddItem(bonus.Item, bonus.Value, ItemTypeEnum.PRIZE, isNeedDrop: !isShownByWindow);
        });
        new KontagentCustomEvents.TrackInventoryReceivePrizeListCommand<TokenReward>([bonus], PrizeSourceType.Advert, REWARDED_VIDEO_STR).Execute();
    }

    /// <returns>Null when the config has nothing for this film.</returns>
    public TokenReward? DrawBonus() => AdsBonuses.GetDropBonusItemByShowNumbers(CurrentFilm.Complex, CurrentFilm.Show);

    public void OnApplicationPause(bool isPaused)
    {
        if (IsInitied)
            AdAggregatorsFacade.Aggregator.OnApplicationPause(isPaused);
    }

    public void IncrementCurrentShowCount()
    {
        if (User.AdTimeForStartNextComplex == 0)
        {
            User.AdTimeForStartNextComplex = Now + (SettingsToken?.TimeForComplex ?? 0);
            _complexTimer.SetFireDate(User.AdTimeForStartNextComplex);
        }
        User.AdShowCount++;
        if (!IsCanShowInComplex)
            VideoAvailabilityChangedEvent?.Invoke(false);
    }

    public static void NoteRow() => SaveFacade.MiscInfo.SeenFilmRow = User.AdComplexShowCount;

    /// <summary>The next film is the first of its row.</summary>
    public static void ResetCurrentShowCount() => User.AdShowCount = START_SHOW_NUMBER;

    /// <summary>Seconds until the next row of films.</summary>
    public static int GetDeltaTime() => User.AdTimeForStartNextComplex - Now;

    private static AdTarget GetTarget(string? requestId)
    {
        if (Enum.TryParse(requestId, out AdTarget target) && target != AdTarget.chest)
            return target;
        if (EconomyNeighbours.Chests.IsChest(requestId ?? ""))
            return AdTarget.chest;
        Log.Error(typeof(AdsVideoManager), "Not supported ad requestid =", requestId);
        return AdTarget.interface_v2;
    }

    private void OnTimer()
    {
        if (User.AdTimeForStartNextComplex != 0)
            User.AdComplexShowCount++;
        ResetCurrentShowCount();
        User.AdTimeForStartNextComplex = 0;
        TellAvailability();
    }

    private void TellAvailability() => VideoAvailabilityChangedEvent?.Invoke(IsVideoAvailable());

    private void OnAdLoaded(bool isReady)
    {
        TellAvailability();
        if (!isReady && AdAggregatorsFacade.Aggregator.NeedsConnection)
            new Kernova.Bundles.DownloadServerVersionCommand().Execute();
    }

    private void OnAdEnded() => _lastUnEndedAdStartTime = null;

    private void OnAdRewarded(bool success)
    {
        _lastUnEndedAdStartTime = null;
        RewardHandler(success);
    }

    /// <summary>Only the first answer to a film counts. What it brings is saved together with the answer.</summary>
    private void RewardHandler(bool success)
    {
        if (User.LastUnrewardedAdStartTime is null)
            return;
        SaveFacade.Instance.KeepTogether(() =>
        {
            User.LastUnrewardedAdStartTime = null;
            string request = SaveFacade.MiscInfo.LastVideoRequestId ?? "";
            Stats.Increment(StatParam.ad_views, 1);
            if (!success)
            {
                AdShowFailedEvent?.Invoke(GetTarget(request), request);
                return;
            }
            CountFilm();
            AdShowCompleteEvent?.Invoke(GetTarget(request), request);
        });
    }

    private void CountFilm()
    {
        CurrentFilm = new FilmNumber(User.AdComplexShowCount, User.AdShowCount);
        IncrementCurrentShowCount();
    }

    /// <summary>The game has ended while a film was running, and not just as it began. After the clock was set back nobody can tell.</summary>
    private bool IsLastVideoProbablyWasCrashed()
    {
        if (User.LastUnrewardedAdStartTime is not { } start)
            return false;
        if (SettingsToken is not { } settings)
        {
            Log.Error(this, "Ad Settings  config is null");
            return false;
        }
        return SaveFacade.Instance.SecondsSetBack > 0 || (start > Now - settings.MaxDeltaTimeForReward && start < Now - settings.MinDeltaTimeForReward);
    }
}
