using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>The few lots that an offer makes larger, in a window of their own.</summary>
public sealed class SectionOffer : AbstractBankSection<BankWithBonus>
{
    [Authored] private UITimerPanel _timer;

    /// <summary>Tells how much the offer adds.</summary>
    [Authored] private Text _bonus;

    /// <summary>The last one always shows the last lot.</summary>
    [Authored] private List<BankCell> _itemObjects = [];

    private bool _hasOffer;

    public override bool IsSelfAttachable => true;

    private static BankOfferItem? MoreCrystals => OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator);

    public override void InitWith(BankWithBonus? setup)
    {
        base.InitWith(setup);
        _hasOffer = MoreCrystals is not null;
    }

    public override void OnShow()
    {
        base.OnShow();
        // It may have ended while another window lay over this one.
        if (_hasOffer && MoreCrystals is null)
            CloseWindowAnimated();
    }

    public override void UpdateSection()
    {
        BankConfig.Bank.UpdateSortedTokens();
        var lots = BankConfig.Bank.SortedTokens;
        for (int i = 0; i < _itemObjects.Count; i++)
            _itemObjects[i].SetToken(i == _itemObjects.Count - 1 ? lots.LastOrDefault() : lots.ElementAtOrDefault(i));
    }

    protected override void SetVariables() => UpdateSection();

    protected override void SetText()
    {
        SetHeaderText(Localization.String(MoreCrystals?.OfferToken.TitleId ?? "shop.bank.title"));
        int percent = _itemObjects[0].Token?.GetVO().OfferPercent ?? 0;
        _bonus.Value = percent > 0 ? Localization.String("shop.bank.bonus", "percent", $"{percent}") : "";
    }

    protected override void OnOfferChanged(OfferEvent evt)
    {
        if (evt.EvtCode == OfferEventCode.Completed && evt.IsHasEffect(OfferEffect.multiplicator))
            CloseWindowAnimated();
    }

    protected override void OnFrame()
    {
        if (MoreCrystals?.GetTimeToCompleteText() is { } left)
            _timer.SetText(left);
    }
}
