using NewUISystem.Items;
using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>A pack of things for money.</summary>
public sealed class SectionOfferResourcepack : AbstractOfferSection<ResourcePackOffer>
{
    private const int CellsInRow = 3;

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
        // A cell is copied before it is filled: the copy would have a second count behind its own.
        var cells = Pack.Items.Select((item, i) => (Cell: GetListItem(_resourcePackItems, i), Item: item)).ToList();
        foreach (var (cell, item) in cells)
            cell.SetImageAndCount(item, isNeedShowCount: true);
        // There is room for two rows.
        int rows = (Pack.Items.Count + CellsInRow - 1) / CellsInRow;
        _resourcePackItems[0].Owner.Parent!.LocalScale = Vector3.One * MathF.Min(1, 2f / int.Max(1, rows));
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
