using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>A pack of things for money.</summary>
public sealed class SectionOfferResourcepack : AbstractOfferSection<ResourcePackOffer>
{
    [Authored] private GoodsGrid _resourcePackItems;

    protected override string? Header => Pack.Header;

    protected override string? DescriptionKey => Pack.Description;

    protected override TokenPriceCurrency Price => Pack.GetPrice();

    protected override TokenLibPerson? Person => Pack.Person;

    protected override TokenBackground? Picture => Pack.Background;

    private JConfigResourcePack Pack => (Offer as SaleOfferItem)?.Pack ?? JConfigResourcePack.NULL;

    protected override void SetVariables()
    {
        base.SetVariables();
        _resourcePackItems.Show(Pack.Items, static (cell, item) => cell.SetImageAndCount(item, isNeedShowCount: true));
    }

    /// <summary>Packs are sold for money only: without a price nothing can be taken.</summary>
    protected override void SetButtons()
    {
        base.SetButtons();
        BuyButton.Alive()?.Interactable = Price.IsInApp;
        if (!Price.IsInApp)
            Log.Error("Not implemented this price =", Price);
    }
}
