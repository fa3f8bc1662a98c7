using KontagentCustomEvents;
using Offers;
using UI.Setup;
using UI.Setup.Receive;

namespace UI;

/// <summary>A window of the shop that follows the offers while it shows.</summary>
public abstract class AbstractBankSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    public override void OnShow()
    {
        base.OnShow();
        OffersModel.Instance.AddListener(OfferEventCode.Started, OnOfferChanged);
        OffersModel.Instance.AddListener(OfferEventCode.Completed, OnOfferChanged);
    }

    public override void OnHide()
    {
        OffersModel.Instance.RemoveListener(OfferEventCode.Started, OnOfferChanged);
        OffersModel.Instance.RemoveListener(OfferEventCode.Completed, OnOfferChanged);
        base.OnHide();
    }

    protected virtual void OnOfferChanged(OfferEvent evt) { }
}

/// <summary>All that the bank sells.</summary>
public sealed class SectionBank : AbstractBankSection<Bank>
{
    [Authored] private BankScroll _scroller;
    [Authored] private UITimerPanel _timer;

    public override bool IsReusable => true;

    public override bool IsSelfAttachable => true;

    private static BankOfferItem? MoreCrystals => OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator);

    public override void InitWith(Bank? setup)
    {
        base.InitWith(setup);
        _scroller.Init();
    }

    public override void OnShow()
    {
        base.OnShow();
        ShowTimer();
        _scroller.OpenAnimated();
    }

    public override void UpdateSection()
    {
        _scroller.Refresh();
        ShowTimer();
    }

    public override void OnCloseButtonPressed()
    {
        if (IsCanClose)
        {
            new TrackCloseBankCommand(postpay: false).Execute();
            BankTrackingCacheManager.ClearCache();
        }
        base.OnCloseButtonPressed();
    }

    protected override void SetText() => SetHeaderText(Localization.String("shop.bank.title"));

    protected override void OnOfferChanged(OfferEvent evt) => UpdateSection();

    protected override void OnFrame()
    {
        if (_timer.Owner.Active)
            ShowTimer();
    }

    private void ShowTimer()
    {
        string left = MoreCrystals?.GetTimeToCompleteText() ?? "";
        _timer.Owner.Active = left.Length > 0;
        _timer.SetText(left);
    }
}
