using KontagentCustomEvents;
using Mirel.Economy;
using Mirel.Shop;
using Offers;
using UI.Setup.DailyBonusFromOffer;
using UI.Setup.MainUI;
using UI.Setup.Receive;

namespace UI.Setup.MainUI
{
    /// <summary>There is one only while such an offer runs.</summary>
    public sealed class AbilityOfferButton : AbstractMainButtonElement
    {
        public static AbilityOfferButton? Create() => OffersModel.Instance.AbilityOffers.GetFirstOffer() is null ? null : new();
    }

    /// <inheritdoc cref="AbilityOfferButton"/>
    public sealed class ResourcePackWithTimerButton : AbstractMainButtonElement
    {
        public static ResourcePackWithTimerButton? Create() => OffersModel.Instance.SaleOffers.GetFirstOffer() is null ? null : new();
    }

    /// <inheritdoc cref="AbilityOfferButton"/>
    public sealed class BankOfferButton : AbstractMainButtonElement
    {
        public static BankOfferButton? Create() =>
            OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator) is null ? null : new();
    }

    /// <summary>What a past offer gives every day.</summary>
    public sealed class DailyBonusWithTimerButton : AbstractMainButtonElement
    {
        public static DailyBonusWithTimerButton? Create() => OffersModel.Instance.DailyProvider is { IsActive: true } ? new() : null;
    }
}

namespace UI
{
    /// <summary>Leads to the window of an offer and counts its time down. It leaves with the last offer of its kind.</summary>
    public abstract class AbstractOfferWithTimerUIButton<T> : UIMainButton<T> where T : AbstractMainButtonElement
    {
        [Authored] private Text _timerText = null!;
        [Authored] private SceneObject _timerPanel = null!;

        private int? _shownSeconds;

        protected AbstractBaseOfferItem? OfferItem { get; private set; }

        protected abstract AbstractBaseOfferItem? GetOfferItem();

        protected override void Init()
        {
            OffersModel.Instance.AddListener(OfferEventCode.Completed, OnOfferFinished);
            SetOffer();
        }

        protected override void OnDestroyed() => OffersModel.Instance.RemoveListener(OfferEventCode.Completed, OnOfferFinished);

        protected override void OnFrame()
        {
            if (OfferItem?.GetTimeToComplete() is not { } left || left == _shownSeconds)
                return;
            _shownSeconds = left;
            _timerText.Value = StringFormatter.GetFormattedTime(int.Max(0, left), StringFormatter.TimeFormat.VeryCompactLocalizedTime);
        }

        private void OnOfferFinished(OfferEvent evt)
        {
            if (OfferItem != GetOfferItem())
                SetOffer();
        }

        private void SetOffer()
        {
            (OfferItem, _shownSeconds) = (GetOfferItem(), null);
            _timerPanel.Active = OfferItem?.Duration is not null;
            if (OfferItem is null)
                Remove();
        }
    }

    public sealed class AbilityOfferWithTimerUIButton : AbstractOfferWithTimerUIButton<AbilityOfferButton>
    {
        protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.AbilityOffers.GetFirstOffer();

        protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(AbilityOffer.Create((AbilityOfferItem)OfferItem!));
    }

    public sealed class ResourcePackWithTimerUIButton : AbstractOfferWithTimerUIButton<ResourcePackWithTimerButton>
    {
        protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.SaleOffers.GetFirstOffer();

        protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(ResourcePackOffer.Create((SaleOfferItem)OfferItem!));
    }

    public sealed class UIBankOfferButton : AbstractOfferWithTimerUIButton<BankOfferButton>
    {
        protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator);

        protected override void OnButtonClickWhenReady() => Neighbours.Bank.OpenVoluntarily();
    }

    /// <summary>Crystals that can be taken now, or the way to learn when.</summary>
    public sealed class DailyBonusWithTimerUIButton : UIMainButton<DailyBonusWithTimerButton>
    {
        /// <summary>There is something to take.</summary>
        [Authored] private SceneObject _badge = null!;

        private static DailyRewardProvider? Provider => OffersModel.Instance.DailyProvider;

        public void UpdateState()
        {
            if (Provider is not { IsActive: true } provider)
                Remove();
            else
                _badge.Active = provider.HasPendingRewards;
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
                InterfaceController.Instance.ShowWindow(provider.HasPendingRewards ? DailyOfferClaim.Create(provider, Claim) : DailyBonusWaitReward.Create(provider));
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
}
