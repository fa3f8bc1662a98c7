/*
 * Keeps a number of items together with the value given for them, as one total per kind for the
 * whole pack, not per item. TokenInventoryItem holds such packs and splits one when only some of
 * its items are spent. The recipe code of PortfolioManager uses a pack differently: its count is
 * what the craft yields, while its values sum up what the ingredients were worth.
 */
namespace Mirel.Economy;

/// <summary>Some of an item, with the value that was given for it, by kind.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class TokenCachedItemPack
{
    public TokenCachedItemPack(int itemCount = 0, float? grind = null, float? craft = null, float? prize = null, float? real = null, float? buy = null, int? timestamp = null)
    {
        ItemCount = itemCount;
        GrindValue = grind ?? 0;
        CraftValue = craft ?? 0;
        PrizeValue = prize ?? 0;
        RealValue = real ?? 0;
        BuyValue = buy ?? 0;
        Timestamp = timestamp ?? SynchronousDateTime.UtcNowTimeStamp;
    }

    /// <summary>
    /// Zero values are left out of the save, so this starts them at 0 before the setters fill in
    /// the rest. A save without a timestamp gets the time of reading.
    /// </summary>
    [JsonConstructor]
    private TokenCachedItemPack(int? timestamp) : this(0, timestamp: timestamp)
    {
    }

    [JsonProperty("item_count")]
    public int ItemCount { get; set; }

    [JsonProperty("ask_value", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float AskValue { get; set; }

    [JsonProperty("craft_value", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float CraftValue { get; set; }

    [JsonProperty("grind_value", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float GrindValue { get; set; }

    [JsonProperty("prize_prize", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float PrizeValue { get; set; }

    /// <summary>In money.</summary>
    [JsonProperty("real_value", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float RealValue { get; set; }

    /// <summary>In bought currency.</summary>
    [JsonProperty("buy_value", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float BuyValue { get; set; }

    [JsonProperty("timestamp")]
    public int Timestamp { get; set; }

    /// <summary>
    /// Shared by Equals and GetHashCode so that they agree on the fields. The setters change the
    /// hash, so a pack must not be altered while it is a key in a hash table.
    /// </summary>
    private (int, int, float, float, float, float, float, float) Content =>
        (ItemCount, Timestamp, AskValue, CraftValue, GrindValue, PrizeValue, RealValue, BuyValue);

    public void Add(TokenCachedItemPack other)
    {
        AddValues(other.RealValue, other.BuyValue, other.GrindValue, other.CraftValue, other.PrizeValue);
        ItemCount += other.ItemCount;
    }

    public void Add(TokenInventoryItem item, bool valueOnly)
    {
        AddValues(item.RealValue, item.BuyValue, item.GrindValue, item.CraftValue, item.PrizeValue);
        // A recipe for 2 things that uses up 6 items earned by playing passes true, and ends with
        // ItemCount 2 and GrindValue 6.
        if (!valueOnly)
            ItemCount += item.Count;
    }

    public void Add(TokenCachedCurrency currency) =>
        AddValues(currency.RealCost, currency.BuyCount, currency.Grind, 0, currency.Prize);

    /// <summary>Takes some of the items out, with their share of each value.</summary>
    public TokenCachedItemPack Split(int count)
    {
        var part = new TokenCachedItemPack(count);
        (part.AskValue, AskValue) = Share(AskValue);
        (part.GrindValue, GrindValue) = Share(GrindValue);
        (part.PrizeValue, PrizeValue) = Share(PrizeValue);
        (part.CraftValue, CraftValue) = Share(CraftValue);
        (part.RealValue, RealValue) = Share(RealValue);
        (part.BuyValue, BuyValue) = Share(BuyValue);
        // Lowered last, because Share divides by the old count: 1 of 4 items with GrindValue 10
        // takes 2.5 and leaves 7.5.
        ItemCount -= count;
        return part;

        (float, float) Share(float value)
        {
            // The pack must not be empty, or this divides by zero; SubtractItem splits only for a
            // count above 0 and below ItemCount.
            float share = value * count / ItemCount;
            return (share, value - share);
        }
    }

    public override bool Equals(object? obj) => obj is TokenCachedItemPack other && other.Content == Content;

    public override int GetHashCode() => Content.GetHashCode();

    private void AddValues(float real, float buy, float grind, float craft, float prize)
    {
        RealValue += real;
        BuyValue += buy;
        GrindValue += grind;
        CraftValue += craft;
        PrizeValue += prize;
    }
}
