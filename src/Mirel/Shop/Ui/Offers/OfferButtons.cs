using Offers;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Leads to the window of an offer and counts its time down. It leaves with the last offer of its kind.</summary>
public abstract class AbstractOfferWithTimerUIButton<T> : RoundUIButton<T> where T : AbstractMainButtonElement
{
    protected AbstractBaseOfferItem? OfferItem { get; private set; }

    protected abstract AbstractBaseOfferItem? GetOfferItem();

    protected override void Init()
    {
        OffersModel.Instance.AddListener(OfferEventCode.Completed, OnOfferFinished);
        SetOffer();
    }

    protected override void OnDestroyed() => OffersModel.Instance.RemoveListener(OfferEventCode.Completed, OnOfferFinished);

    private void OnOfferFinished(OfferEvent evt)
    {
        if (OfferItem != GetOfferItem())
            SetOffer();
    }

    private void SetOffer()
    {
        OfferItem = GetOfferItem();
        SetTimer(SynchronousDateTime.UtcNowTimeStamp + OfferItem?.GetTimeToComplete());
        if (OfferItem is null)
            Remove();
    }
}

public sealed class AbilityOfferWithTimerUIButton : AbstractOfferWithTimerUIButton<AbilityOfferButton>
{
    protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.AbilityOffers.GetFirstOffer();

    protected override void OnButtonClickWhenReady() => ((AbilityOfferItem)OfferItem!).ShowOfferWindow();
}

public sealed class ResourcePackWithTimerUIButton : AbstractOfferWithTimerUIButton<ResourcePackWithTimerButton>
{
    protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.SaleOffers.GetFirstOffer();

    protected override void OnButtonClickWhenReady() => ((SaleOfferItem)OfferItem!).ShowOfferWindow();
}

public sealed class UIBankOfferButton : AbstractOfferWithTimerUIButton<BankOfferButton>
{
    protected override AbstractBaseOfferItem? GetOfferItem() => OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator);

    protected override void OnButtonClickWhenReady() => InterfaceNeighbours.Bank.OpenVoluntarily();
}
