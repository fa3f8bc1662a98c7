/*
 * Reports that the player has received items, with a command for each way of getting them. The
 * base class decides in Track whether to report, names the event in BaseFillEventVO, and puts
 * origin and source into the data. Subclasses call the base filling first and then add their own
 * values. List commands reuse one command for many items by changing the shared Item before each
 * event, so the filling methods must read Item and not keep it.
 */
using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>Where the player has found something.</summary>
public enum InventoryReceiveGrindSourceEnum
{
    /// <summary>
    /// Reports carry the member's name as the source, so renaming one changes what they say.
    /// </summary>
    Cleaning = 0,
    Talking = 1,
    Advert_Monster = 2,
    Unknown = 3,
}

/// <summary>The player has got some of one item.</summary>
/// <param name="source">Of what kind the giver is.</param>
public abstract class AbstractTrackInventoryReceiveCommand(IItemToken? item, string source) : AbstractTrackCommand
{
    /// <summary>
    /// Settable because list commands start with null and put each entry here in turn.
    /// </summary>
    protected IItemToken? Item { get; set; } = item;

    /// <summary>How it was obtained.</summary>
    protected abstract string Origin { get; }

    /// <summary>Money is no item of the game.</summary>
    protected override void Track(CustomEventVO? evtVO, AnalyticsGameDataVO? data)
    {
        // A null Item is dropped here as well, which is why the filling methods can use Item
        // without checking it.
        if (Item is { Item: not PortfolioManager.RESOURCES_MONEY })
            base.Track(evtVO, data);
    }

    /// <summary>
    /// For 5 crystals this gives the value 5 with "currency" and "crystals"; another item gives its
    /// kind and its own name.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        (evtVO.eventName, evtVO.subtype1, evtVO.eventValue) = ("receive", "inventory", Item!.Value);
        (evtVO.subtype2, evtVO.subtype3) = ReportedItem.Classify(Item.Item);
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // The balance is the one before the receipt: with 120 crystals now and 20 received it is
        // 100. The crystals must therefore be in the wallet before the report runs.
        if (ReportedItem.IsCrystal(Item!.Item))
            data["balance"] = PortfolioManager.Instance.CrystalsCount - Item.Value;
        (data.Origin, data.Source) = (Origin, source);
    }
}

/// <summary>The player has got several items: each is an event of its own.</summary>
public abstract class AbstractTrackInventoryReceiveListCommand<T>(IEnumerable<T>? items, string source) : AbstractTrackInventoryReceiveCommand(null, source)
    where T : IItemToken
{
    protected sealed override void Track(CustomEventVO? evtVO, AnalyticsGameDataVO? data)
    {
        // A null list counts as empty and sends nothing.
        foreach (var item in items ?? [])
        {
            Item = item;
            // Nulls are passed on instead of the arguments, so that no event or data object is
            // shared between entries.
            base.Track(null, null);
        }
    }
}

/// <summary>Bought for what the player has in a purse.</summary>
public sealed class TrackInventoryReceiveBuyCommand(string itemName, int itemCount, TokenCachedCurrency spent, string source, string? subSource)
    : AbstractTrackInventoryReceiveCommand(new TokenItemWithCount(itemName, itemCount), source)
{
    /// <summary>
    /// Set only by the constructor that takes a recipe, which also passes the recipe's name as
    /// SubSource.
    /// </summary>
    private readonly JConfigRecipe? _recipe;

    /// <summary>Bought for what a recipe makes.</summary>
    public TrackInventoryReceiveBuyCommand(string itemName, int itemCount, TokenCachedCurrency spent, string source, JConfigRecipe recipe)
        : this(itemName, itemCount, spent, source, recipe.Self) => _recipe = recipe;

    /// <summary>
    /// The currency is part of the origin: one named Crystals gives "buy_crystals". Invariant lower
    /// case keeps the text the same in every language.
    /// </summary>
    protected override string Origin => $"buy_{spent.Currency}".ToLowerInvariant();

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        // Splits the price by how the spent currency had once been obtained, not by what was
        // bought.
        data.SetValues(spent);
        data.SubSource = subSource;
        if (_recipe is not null)
            (data.Subject, data.Subsubject) = (ReportedItem.KindOf(_recipe.Result), _recipe.Result);
    }
}

/// <param name="source">The object that has made it.</param>
public sealed class TrackInventoryReceiveCraftCommand(JConfigRecipe recipe, string source, TokenCachedItemPack spent)
    : AbstractTrackInventoryReceiveCommand(new TokenItemWithCount(recipe.Result, recipe.Value), source)
{
    protected override string Origin => "craft";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        // SubSource names the recipe, as Source already names the object that made the item.
        data.SubSource = recipe.Self;
        data.SetValues(spent);
    }
}

public sealed class TrackInventoryReceivePrizeListCommand<T>(IEnumerable<T>? items, PrizeSourceType source, string subSource)
    : AbstractTrackInventoryReceiveListCommand<T>(items, $"{source}")
    where T : IItemToken
{
    protected override string Origin => "prize";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // Runs first to set Origin and Source; the whole amount of the current item then counts as
        // a prize.
        base.BaseFillData(data);
        (data.PrizeValue, data.SubSource) = (Item!.Value, subSource);
    }
}

/// <summary>Bought for money.</summary>
public sealed class TrackInventoryReceiveBuyOfferListCommand<T>(IEnumerable<T>? items, string subSource, PrizeSourceType source)
    : AbstractTrackInventoryReceiveListCommand<T>(items, $"{source}")
    where T : IItemToken
{
    /// <summary>
    /// Without a currency suffix, which sets it apart from purchases paid from a wallet.
    /// </summary>
    protected override string Origin => "buy";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        (data.BuyValue, data.SubSource) = (Item!.Value, subSource);
    }
}

/// <summary>A level has brought energy.</summary>
public sealed class TrackReceiveEnergyByM3Command(int count, string levelName)
    : AbstractTrackInventoryReceiveCommand(new TokenItemWithCount(PortfolioManager.RESOURCES_ENERGY, count), "level")
{
    protected override string Origin => "prize";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // All the energy counts as a prize, and the level's name goes to SubSource because Source
        // is just "level".
        base.BaseFillData(data);
        (data.SubSource, data.PrizeValue) = (levelName, count);
    }
}
