/*
 * Translates items and spendings into the words and fields of reports. Classify and KindOf name an
 * item for the receipt commands, and the extension methods copy a payment's purpose or the makeup
 * of what was spent into the report data.
 */
using Kernova.Analytics;
using UI.Drop;

namespace KontagentCustomEvents;

/// <summary>Items, and what they were worth, as reports name them.</summary>
internal static class ReportedItem
{
    public static bool IsCrystal(string? item) => item == PortfolioManager.RESOURCES_CRYSTAL;

    /// <summary>Crystals are a currency; all else goes by its kind.</summary>
    public static (string Kind, string? Name) Classify(string? item) => IsCrystal(item) ? ("currency", "crystals") : (KindOf(item), item);

    /// <summary>
    /// The kind is the name of the enum member as text, so callers compare it with nameof. Null is
    /// looked up as an empty name.
    /// </summary>
    public static string KindOf(string? item) => $"{Drops.GetResourceType(item ?? "")}";

    /// <summary>For what something was spent. The thing alone tells its kind.</summary>
    public static void SetSource(this AnalyticsGameDataVO data, PaymentSource source)
    {
        // A given Subject is kept. If it is empty but SubSubject names an item, the kind of that
        // item takes its place; if both are empty, Subject stays as it is.
        var (subject, subSubject) = (source.Subject, source.SubSubject);
        (data.Source, data.SubSource) = (source.Source, source.SubSource);
        (data.Subject, data.Subsubject) = (subject.IsFilled() || !subSubject.IsFilled() ? subject : KindOf(subSubject), subSubject);
    }

    /// <summary>
    /// Currency has no asked or crafted share, so AskValue and CraftValue are left untouched.
    /// </summary>
    public static void SetValues(this AnalyticsGameDataVO data, TokenCachedCurrency spent) =>
        (data.GrindValue, data.PrizeValue, data.BuyValue, data.RealValue) = (spent.Grind, spent.Prize, spent.BuyCount, spent.RealCost);

    public static void SetValues(this AnalyticsGameDataVO data, TokenCachedItemPack spent)
    {
        (data.AskValue, data.BuyValue, data.CraftValue) = (spent.AskValue, spent.BuyValue, spent.CraftValue);
        (data.GrindValue, data.PrizeValue, data.RealValue) = (spent.GrindValue, spent.PrizeValue, spent.RealValue);
    }

    public static void SetValues(this AnalyticsGameDataVO data, TokenInventoryItem spent)
    {
        (data.GrindValue, data.PrizeValue, data.AskValue) = (spent.GrindValue, spent.PrizeValue, spent.AskValue);
        (data.CraftValue, data.BuyValue, data.RealValue) = (spent.CraftValue, spent.BuyValue, spent.RealValue);
    }
}
