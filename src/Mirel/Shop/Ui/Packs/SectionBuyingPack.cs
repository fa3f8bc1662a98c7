using KontagentCustomEvents;
using UI.Drop;
using UI.Setup.Craft;
using UI.Setup.Receive;

namespace UI;

/// <summary>A card for each pack of one item. A tap closes the window, then buys. It comes back after the player has said no, or went to the bank.</summary>
public abstract class SectionBuyingPackBase<TSetup> : WindowSection<TSetup> where TSetup : AbstractBuyingPack
{
    private const float CardWidth = 228;
    private const float Around = 76;

    [Authored] private List<BuyingPackItem> _packs = [];
    [Authored] private Area _page;
    [Authored] private Text _description;

    private TSetup? _setup;

    private JConfigResource? ItemConfig => _setup?.ItemObject;

    public override void InitWith(TSetup? setup)
    {
        _setup = setup;
        base.InitWith(setup);
    }

    protected override void SetText() => SetHeaderText(Localization.String(ItemConfig?.Title ?? ""));

    protected override void SetVariables()
    {
        DisableAllListItems(_packs);
        if (ItemConfig is not { Self: { } item } resource)
            return;
        if (!BalanceManager.Instance.ParseBundledPrices().TryGetValue(item, out var prices))
        {
            Log.Error("Prices for " + item + " not found in balance");
            return;
        }
        var bySize = prices.OrderBy(static price => price.Count).ToList();
        // A card is copied before it is filled: the copy would have a second button behind its own.
        var cards = bySize.Select((price, i) => (Card: GetListItem(_packs, i), Price: price)).ToList();
        foreach (var (card, price) in cards)
            card.Init(resource, price, isSmallest: price == bySize[0], () => Buy(item, price));
        _page.Size = _page.Size with { X = Around + CardWidth * int.Max(2, bySize.Count) };
        _description.Value = resource.Description.IsFilled() ? Localization.String(resource.Description) : "";
    }

    /// <summary>It is gone before anything else opens: the same window may come again.</summary>
    private void Buy(string item, TokenPriceForPack price)
    {
        if (IsAnimating)
            return;
        var setup = _setup;
        Close();
        PackPurchase.Start(item, price, isBought =>
        {
            if (!isBought)
                InterfaceController.Instance.ShowWindow(setup);
        });
    }
}

public sealed class SectionBuyingPack : SectionBuyingPackBase<BuyingPack>;

public sealed class SectionBuyingBoosterPack : SectionBuyingPackBase<BuyingBoosterPack>;

/// <summary>So many of an item for so many crystals.</summary>
public sealed class BuyingPackItem : Component
{
    /// <summary>One thing in a small box.</summary>
    [Authored] private SceneObject _single;

    /// <summary>Several in a large one.</summary>
    [Authored] private SceneObject _several;

    [Authored] private List<Image> _icons = [];
    [Authored] private Text _count;
    [Authored] private UIButtonHolder _buttonHolder;

    public void Init(JConfigResource resource, TokenPriceForPack price, bool isSmallest, Action buy)
    {
        Owner.Active = true;
        _count.Value = $"×{price.Count}";
        (_single.Active, _several.Active) = (isSmallest, !isSmallest);
        foreach (var icon in _icons)
            ImageLoader.Instance.SetSpriteToImageIfPresent(icon, resource.Lib?.Icon);
        if (_buttonHolder.GetOrInstantiate() is not { } button)
            return;
        button.InitWith(buy, "");
        button.SetIconAndCount(price.Value, withDescription: false, iconIndex: 0);
    }
}

/// <summary>Buys a pack for crystals, after the player has agreed.</summary>
public static class PackPurchase
{
    public static void Start(string item, TokenPriceForPack price, Action<bool> tellOutcome)
    {
        if (!price.IsCrystal)
        {
            Log.Error($"Price for this element in {price.Value} {price.Item} is not implemented yet");
            return;
        }
        int shortage = price.Value - PortfolioManager.Instance.CrystalsCount;
        if (shortage > 0)
        {
            tellOutcome(false);
            InterfaceNeighbours.Bank.ExecuteShortage(new PaymentSource("shop", "regular", $"{Drops.GetResourceType(item)}", item), shortage);
            return;
        }
        InterfaceController.Instance.ShowWindow(BuyRequiredCraftObjects.Create(price.Count, price.Value, JConfigResource.Find(item)?.Title, isWanted =>
        {
            if (isWanted && PortfolioManager.Instance.PurchaseForCrystals(item, price.Count, price.Value, showRewardWindow: true) is { } spent)
            {
                new TrackInventoryReceiveBuyCommand(item, price.Count, spent, "shop", "regular").Execute();
                new TrackSpendCurrencyCommand(spent, new PaymentSource("shop", "regular", SubSubject: item)).Execute();
            }
            tellOutcome(isWanted);
        }));
    }
}
