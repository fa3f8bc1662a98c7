/*
 * Tracks one item in two ways: plain counters by source, and packs that carry their own count and
 * values. Count and the value properties are worked out from both on every read, so there is no
 * stored total to keep in step. SubtractItem spends from the front of the pack list, so whatever
 * adds packs must leave it sorted; the Add methods and the hook after loading do this.
 */
using System.Runtime.Serialization;
using GameCore.Scripting;

namespace Mirel.Economy;

/// <summary>How an item was obtained.</summary>
public enum ItemTypeEnum
{
    GRIND = 0,
    ASK = 1,
    CRAFT = 2,
    BUY = 3,
    PRIZE = 4,
}

/// <summary>All that the player has of one item, by where it came from. Bought items are in packs that know their price.</summary>
public sealed class TokenInventoryItem : TokenBase, IInventoryObject
{
    [JsonProperty("composit_items")]
    private readonly List<TokenCachedItemPack> _packs = [];

    [JsonProperty("grind_count")]
    private int _grindCount;

    [JsonProperty("ask_count")]
    private int _askCount;

    [JsonProperty("craft_count")]
    private int _craftCount;

    [JsonProperty("prize_count")]
    private int _prizeCount;

    public TokenInventoryItem(string? name) => Name = name;

    public TokenInventoryItem(string? name, int amount, ItemTypeEnum source) : this(name) => Add(amount, source);

    public TokenInventoryItem(string? name, int amount, TokenCachedCurrency? spent) : this(name) => Add(amount, spent);

    /// <summary>
    /// Stores the given pack itself, so changes made through either reference show in both.
    /// </summary>
    public TokenInventoryItem(string? name, TokenCachedItemPack pack) : this(name) => _packs.Add(pack);

    [JsonConstructor]
    private TokenInventoryItem()
    {
    }

    /// <summary>The item's id; the save keeps it as the key.</summary>
    public string? Name { get; set; }

    public int Count => _grindCount + _askCount + _craftCount + _prizeCount + _packs.Sum(static pack => pack.ItemCount);

    /// <summary>
    /// A counted item is worth 1 of its kind: 3 in the counter and a pack with GrindValue 2.5 give
    /// 5.5.
    /// </summary>
    public float GrindValue => _grindCount + _packs.Sum(static pack => pack.GrindValue);

    public float AskValue => _askCount + _packs.Sum(static pack => pack.AskValue);

    public float CraftValue => _craftCount + _packs.Sum(static pack => pack.CraftValue);

    public float PrizeValue => _prizeCount + _packs.Sum(static pack => pack.PrizeValue);

    /// <summary>In money.</summary>
    public float RealValue => _packs.Sum(static pack => pack.RealValue);

    /// <summary>In bought currency.</summary>
    public float BuyValue => _packs.Sum(static pack => pack.BuyValue);

    /// <summary>Cheapest first, then oldest: in this order they are spent.</summary>
    public IReadOnlyList<TokenCachedItemPack> Packs => _packs;

    /// <summary>How older saves kept bought items; only ever read.</summary>
    [JsonProperty("buy_count")]
    private int? BuyCountLegacy
    {
        set
        {
            // Null, 0 and less add nothing; 4 becomes a pack of 4 items with PrizeValue 4. Sorting
            // waits for HandleRead.
            if (value > 0)
                _packs.Add(new TokenCachedItemPack(value.Value, prize: value));
        }
    }

    /// <inheritdoc cref="BuyCountLegacy"/>
    [JsonProperty("buy_list")]
    private List<TokenCachedItemPack>? BuyListLegacy
    {
        // Appends instead of replacing, so packs already read from other keys of the same save
        // stay.
        set => _packs.AddRange(value ?? []);
    }

    public void Add(int amount, ItemTypeEnum source)
    {
        switch (source)
        {
            case ItemTypeEnum.GRIND:
                _grindCount += amount;
                break;
            case ItemTypeEnum.ASK:
                _askCount += amount;
                break;
            case ItemTypeEnum.CRAFT:
                _craftCount += amount;
                break;
            case ItemTypeEnum.PRIZE:
                _prizeCount += amount;
                break;
            case ItemTypeEnum.BUY:
                // A counter could not hold the price, so TryAddInventoryItem sends BUY to the
                // overload that takes the currency.
                throw new InvalidOperationException("Bought items come with the currency that was paid for them.");
        }
    }

    /// <param name="spent">What was paid; without it the items count as earned by playing.</param>
    public void Add(int amount, TokenCachedCurrency? spent)
    {
        _packs.Add(spent is null
            ? new TokenCachedItemPack(amount, grind: amount)
            : new TokenCachedItemPack(amount, grind: spent.Grind, prize: spent.Prize, real: spent.RealCost, buy: spent.BuyCount));
        SortItemList();
    }

    public void Add(TokenInventoryItem other)
    {
        _grindCount += other._grindCount;
        _askCount += other._askCount;
        _craftCount += other._craftCount;
        _prizeCount += other._prizeCount;
        // The pack objects are shared, not copied. Stop using the other item afterwards, since a
        // split through one would also change the other.
        _packs.AddRange(other._packs);
        SortItemList();
    }

    /// <returns>The part that was taken; null, and nothing taken, when there is not enough.</returns>
    public TokenInventoryItem? SubtractItem(int amount)
    {
        // Checked before anything changes, so a refusal leaves the item whole. An amount of 0
        // gives an empty part, not null.
        if (amount < 0 || Count < amount)
            return null;
        var part = new TokenInventoryItem(Name);
        // Counters go before packs, so bought items are spent last. With 2 prize, 3 grind and a
        // pack of 4, taking 6 empties both counters and splits 1 off the pack.
        Take(ref _prizeCount, ref part._prizeCount);
        Take(ref _grindCount, ref part._grindCount);
        Take(ref _askCount, ref part._askCount);
        Take(ref _craftCount, ref part._craftCount);
        while (amount > 0)
        {
            var pack = _packs[0];
            if (amount < pack.ItemCount)
            {
                part._packs.Add(pack.Split(amount));
                break;
            }
            // An amount equal to the pack's count also comes here, so the pack moves over whole
            // and no empty one stays behind.
            _packs.RemoveAt(0);
            part._packs.Add(pack);
            amount -= pack.ItemCount;
        }
        return part;

        void Take(ref int held, ref int taken)
        {
            // A negative counter is read as 0: it gives nothing, and Clamp does not get a maximum
            // below its minimum, for which it throws. The amount is the outer parameter, so each
            // call leaves the rest to the next.
            taken = int.Clamp(amount, 0, int.Max(held, 0));
            held -= taken;
            amount -= taken;
        }
    }

    /// <summary>
    /// Compares the price of the whole pack, not of one item: ten items for 2 come after one item
    /// for 1.5.
    /// </summary>
    public void SortItemList() => _packs.Sort(static (a, b) => (a.RealValue, a.Timestamp).CompareTo((b.RealValue, b.Timestamp)));

    /// <summary>
    /// Runs once all members are read, so packs from the current and the older keys are sorted
    /// together, whatever their order in the save.
    /// </summary>
    [OnDeserialized]
    private void HandleRead(StreamingContext context) => SortItemList();
}
