using KontagentCustomEvents;
using Offers;
using UI.Setup.DailyBonusFromOffer;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Crystals that can be taken now, or the way to learn when.</summary>
public sealed class DailyBonusWithTimerUIButton : RoundUIButton<DailyBonusWithTimerButton>
{
    private static DailyRewardProvider? Provider => OffersModel.Instance.DailyProvider;

    public void UpdateState()
    {
        if (Provider is not { IsActive: true } provider)
        {
            Remove();
            return;
        }
        SetNews(provider.HasPendingRewards);
        SetTimer(provider.HasPendingRewards ? null : SynchronousDateTime.UtcNowTimeStamp + provider.TimeToNextReward);
    }

    protected override void Init()
    {
        OffersModel.Instance.AddListener(OfferEventCode.DailyProviderUpdate, OnUpdate);
        UpdateState();
    }

    protected override void OnDestroyed() => OffersModel.Instance.RemoveListener(OfferEventCode.DailyProviderUpdate, OnUpdate);

    protected override void OnButtonClickWhenReady()
    {
        // The last day may have passed while nothing was taken.
        UpdateState();
        if (Provider is { IsActive: true } provider)
            InterfaceController.Instance.ShowWindow(
                provider.HasPendingRewards ? DailyOfferClaim.Create(provider, Claim) : DailyBonusWaitReward.Create(provider));
    }

    private void OnUpdate(OfferEvent evt) => UpdateState();

    private void Claim()
    {
        Mirel.Persistence.SaveFacade.Instance.KeepTogether(static () =>
        {
            if (Provider is not { } provider)
                return;
            BankTrackingCacheManager.CacheItem(new PaymentSource("offer", provider.OfferId, "daily_entry", $"{provider.CurrentDay + 1}"));
            if (provider.ClaimBonus() is > 0 and var crystals)
            {
                PortfolioManager.Instance.AddItemWithDrop(PortfolioManager.RESOURCES_CRYSTAL, crystals, ItemTypeEnum.PRIZE);
                new TrackReceiveCurrencyCommand(crystals).Execute();
            }
            BankTrackingCacheManager.ClearCache();
        });
        if (!IsDestroyed)
            UpdateState();
    }
}
