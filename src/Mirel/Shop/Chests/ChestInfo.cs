using Kernova.Ad;
using Kernova.IAP;
using KontagentCustomEvents;
using UI.Setup.Chest;

namespace Chests;

/// <summary>A chest of the player. What is in it belongs to the player before the window shows it.</summary>
public sealed class ChestInfo
{
    private const string NotificationKey = "free_chest";

    private readonly Timer _freeTimer;
    private readonly Timer _adsTimer;

    public ChestInfo(string chestId, TokenChest config)
    {
        (ChestId, Config) = (chestId, config);
        _freeTimer = new Timer(() => OnUpdate?.Invoke());
        _adsTimer = new Timer(ResetFilms);
        if (IsFree && !IsFreeAvailableNow)
            StartFreeTimer();
        if (IsAds)
            StartAdsTimer();
    }

    /// <summary>It can be had now, or no longer.</summary>
    public event Action? OnUpdate;

    public string ChestId { get; }

    public TokenChest Config { get; }

    public bool IsFree => Config.FreeInterval is not null;

    public bool IsFreeAvailableNow => Config.FreeInterval is { } interval && Saved.GetLastFreeReceive(ChestId) + interval < Now;

    public bool HasPrice => Config.Price is not null;

    public bool IsAvailable => HasPrice || IsFreeAvailableNow;

    public int TimeLeftToFreeChest => int.Max(0, Saved.GetLastFreeReceive(ChestId) + (Config.FreeInterval ?? 0) - Now);

    public bool IsAds => Config.AdInterval > 0 && Saved.ChestsStartedTime > 0;

    public bool IsMoreAdsAvailable =>
        Saved.GetAdsReceivedPerTimer(ChestId) < Config.AdShowsTotal && Saved.GetAdsReceivedPerChest(ChestId) < Config.AdShowsPerFreeInterval;

    public bool IsAdsAvailableNow => IsAds && IsMoreAdsAvailable;

    /// <summary>Until films are counted anew. The periods follow each other since the player has met the chests.</summary>
    public int TimeLeftToAdsChest
    {
        get
        {
            int interval = Config.AdInterval ?? 0;
            int start = Saved.ChestsStartedTime;
            if (interval < 1)
                return 0;
            int period = PeriodOf(Now);
            return PeriodOf(Saved.ChestAdsLastResetTime) < period ? 0 : int.Max(0, start + interval * period - Now);

            int PeriodOf(int time) => (int)Math.Ceiling((time - start) / (double)interval);
        }
    }

    private static ChestsEntry Saved => SaveFacade.Chests;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public void TryReceiveFreeChest()
    {
        if (!IsFreeAvailableNow)
        {
            Log.Error("free ", ChestId, " not available now");
            return;
        }
        var rewards = SaveFacade.Instance.KeepTogether(() =>
        {
            Saved.SetLastFreeReceive(ChestId, Now);
            Saved.SetAdsReceivedPerChest(ChestId, 0);
            return Roll(Config.Reward);
        });
        StartFreeTimer();
        if (IsAds)
            StartAdsTimer();
        NotificationManager.AddChestNotification(SynchronousDateTime.UtcNow.AddSeconds(Config.FreeInterval!.Value), $"{NotificationKey}_{ChestId}_");
        Show(rewards, "free");
    }

    /// <summary>The player wants to see a film for it.</summary>
    public void TryRequestAdsReward()
    {
        new KontagentCustomEvents.TrackAdConversionCommand(AdAction.click_view, AdTarget.chest).Execute();
        AdsVideoManager.Instance.ShowVideo(ChestId);
    }

    /// <summary>The film was seen.</summary>
    public void TryReceiveAdsReward()
    {
        if (!IsAdsAvailableNow)
        {
            Log.Error("Ads ", ChestId, " not available now");
            return;
        }
        var rewards = SaveFacade.Instance.KeepTogether(() =>
        {
            Saved.SetLastReceiveByAds(ChestId, Now);
            Saved.SetAdsReceivedPerTimer(ChestId, Saved.GetAdsReceivedPerTimer(ChestId) + 1);
            Saved.SetAdsReceivedPerChest(ChestId, Saved.GetAdsReceivedPerChest(ChestId) + 1);
            return Roll(Config.AdReward);
        });
        StartAdsTimer();
        Show(rewards, "advert");
    }

    /// <param name="source">The window from which the player buys.</param>
    public void TryPurchaseChest(string source)
    {
        if (Config.Price is not { } price)
            return;
        if (price.IsInApp)
            IAPFacade.BuyProduct(price.Item);
        else if (PortfolioManager.Instance.IsNotEnough(price))
            InterfaceController.Instance.ShowNotEnoughWindow(new PaymentSource(source, ChestId), price);
        else if (price is { IsCurrency: true, Value: > 0 })
            InterfaceController.Instance.ShowWindow(ConfirmPurchase.Create(Config, isWanted =>
            {
                if (isWanted)
                    Buy(price, source);
            }));
    }

    public void ShowDetailedInfoWindow()
    {
        InterfaceController.Instance.ShowWindow(Info.Create(this));
        new TrackChestsCommand("click", ChestId).Execute();
    }

    private void Buy(TokenPriceCurrency price, string source)
    {
        var rewards = SaveFacade.Instance
            .KeepTogether(() => PortfolioManager.Instance.TrySpend(price, new PaymentSource(source, ChestId), out _) ? Roll(Config.Reward) : null);
        if (rewards is not null)
            Show(rewards, "buy");
    }

    /// <summary>Also gives what it has rolled.</summary>
    private List<TokenReward> Roll(IEnumerable<TokenDropGroup> groups)
    {
        var rewards = PortfolioManager.GetSortedDropItemsByChance([.. groups]);
        PortfolioManager.Instance.AddItemsWithoutDrop(rewards, ChestId, ItemTypeEnum.GRIND);
        return rewards;
    }

    private void Show(List<TokenReward> rewards, string origin)
    {
        new TrackInventoryReceivePrizeListCommand<TokenReward>(rewards, PrizeSourceType.chest, ChestId).Execute();
        new TrackChestsCommand("receive", ChestId, origin).Execute();
        var window = ChestReward.Create(rewards, Config.Icon, null);
        // A film that the last game did not survive brings it as the place opens, where the story may go on.
        if (InterfaceController.Instance.HasActiveWindows)
            InterfaceController.Instance.ShowWindow(window);
        else
            UIAutoShowWindowsController.Instance.TellWhenFree(window);
        OnUpdate?.Invoke();
    }

    // In the second in which an interval ends it isn't over yet.
    private void StartFreeTimer() => _freeTimer.FireAfter(TimeLeftToFreeChest + 1, repeatable: false);

    private void StartAdsTimer() => _adsTimer.FireAfter(TimeLeftToAdsChest + 1, repeatable: false);

    private void ResetFilms()
    {
        Saved.SetAdsReceivedPerTimer(ChestId, 0);
        Saved.ChestAdsLastResetTime = Now;
        OnUpdate?.Invoke();
    }
}
