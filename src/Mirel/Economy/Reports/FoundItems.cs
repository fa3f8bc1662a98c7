/*
 * Turns a drop into reports of found items. Track splits it into crystals, summed into a single
 * event, and the rest, grouped by name and passed as a list whose base class sends an event for
 * each entry. Both commands report the origin "grind" and count the whole amount as GrindValue.
 */
using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>
/// What lay in a thing of the place, or came of a scene: one event for all crystals, and one for each other item. Common ones
/// are not worth an event.
/// </summary>
public static class TrackInventoryReceiveGrindManager
{
    /// <param name="thing">Its name; null when it was none.</param>
    public static void Track(IReadOnlyCollection<IItemToken> drop, string? thing)
    {
        // Leaves before any summing or grouping when nobody listens to the reports.
        if (!AnalyticFacade.IsHeard)
            return;
        var source = thing is null ? InventoryReceiveGrindSourceEnum.Unknown : InventoryReceiveGrindSourceEnum.Cleaning;
        int crystals = drop.Where(static found => ReportedItem.IsCrystal(found.Item)).Sum(static found => found.Value);
        // A drop without crystals sends no crystal event, while entries of 2 and 3 crystals send
        // one of 5.
        if (crystals != 0)
            new TrackInventoryReceiveGrindCrystalCommand(crystals, source, thing ?? "").Execute();
        // Kinds are compared by the name of the enum member, as KindOf returns text. Two entries
        // of one item, 1 and 4, become a single entry of 5.
        var others = drop
            .Where(static found => !ReportedItem.IsCrystal(found.Item) && ReportedItem.KindOf(found.Item) != nameof(ResourceType.common))
            .GroupBy(static found => found.Item)
            .Select(static same => new TrackGrindCacheItem(same.Key, same.Sum(static found => found.Value)));
        // An empty list is fine here: the list command loops over nothing and sends nothing.
        new TrackInventoryReceiveGrindListCommand([.. others], source).Execute();
    }
}

public sealed record TrackGrindCacheItem(string? Item, int Value) : IItemToken;

public sealed class TrackInventoryReceiveGrindCrystalCommand(int count, InventoryReceiveGrindSourceEnum source, string subSource)
    : AbstractTrackInventoryReceiveCommand(new TokenItemWithCount(PortfolioManager.RESOURCES_CRYSTAL, count), $"{source}")
{
    protected override string Origin => "grind";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        data.GrindValue = count;
        // Track passes an empty string when no thing is named, and SubSource is then left unset.
        if (subSource.Length > 0)
            data.SubSource = subSource;
    }
}

public sealed class TrackInventoryReceiveGrindListCommand(List<TrackGrindCacheItem> items, InventoryReceiveGrindSourceEnum source)
    : AbstractTrackInventoryReceiveListCommand<TrackGrindCacheItem>(items, $"{source}")
{
    protected override string Origin => "grind";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        // Item is the entry being reported, set by the list base class before each event.
        data.GrindValue = Item!.Value;
    }
}
