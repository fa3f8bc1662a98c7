using NewUISystem.Items;
using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>A pack of things for money.</summary>
public sealed class SectionOfferResourcepack : AbstractOfferSection<ResourcePackOffer>
{
    [Authored] private List<RewardImageItem> _resourcePackItems = [];

    protected override string? Header => Pack.Header;

    protected override string? DescriptionKey => Pack.Description;

    protected override TokenPriceCurrency Price => Pack.GetPrice();

    protected override TokenLibPerson? Person => Pack.Person;

    protected override TokenBackground? Picture => Pack.Background;

    private JConfigResourcePack Pack => (Offer as SaleOfferItem)?.Pack ?? JConfigResourcePack.NULL;

    protected override void SetVariables()
    {
        base.SetVariables();
        DisableAllListItems(_resourcePackItems);
        for (int i = 0; i < int.Min(Pack.Items.Count, _resourcePackItems.Count); i++)
            _resourcePackItems[i].SetImageAndCount(Pack.Items[i], isNeedShowCount: true);
    }
}
