using System.Runtime.Serialization;

namespace Mirel.Economy;

public enum ECurrency
{
    Crystals = 0,
    Coins = 1,
}

/// <summary>One purchase of currency for money.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class TokenCachedCurrencyPack
{
    public TokenCachedCurrencyPack(float realValue, int buyValue, int? timestamp = null) =>
        (RealValue, BuyValue, Timestamp) = (realValue, buyValue, timestamp ?? SynchronousDateTime.UtcNowTimeStamp);

    [JsonConstructor]
    private TokenCachedCurrencyPack(int? timestamp) : this(0, 0, timestamp)
    {
    }

    /// <summary>In money.</summary>
    [JsonProperty("real_value")]
    public float RealValue { get; set; }

    /// <summary>What is left of it.</summary>
    [JsonProperty("buy_value")]
    public int BuyValue { get; set; }

    [JsonProperty("timestamp")]
    public int Timestamp { get; set; }
}

public abstract class AbstractTokenCurrency : TokenBase
{
    public abstract int Count { get; }

    public static TokenCachedCurrency? Create(ECurrency currency, int grind, int prize, List<TokenCachedCurrencyPack>? packs) => currency switch
    {
        ECurrency.Crystals => new TokenCachedCrystals(grind, prize, packs),
        ECurrency.Coins => new TokenCachedCoins(grind, prize, packs),
        _ => null,
    };
}

/// <summary>What the player has of a currency, by where it came from. What was earned is spent first, what was bought last.</summary>
public abstract class TokenCachedCurrency : AbstractTokenCurrency
{
    [JsonProperty("buy")]
    private readonly List<TokenCachedCurrencyPack> _packs;

    protected TokenCachedCurrency(int grind, int prize, List<TokenCachedCurrencyPack>? packs)
    {
        (Grind, Prize, _packs) = (grind, prize, packs ?? []);
        Sort();
    }

    /// <summary>Earned by playing.</summary>
    [JsonProperty("grind")]
    public int Grind { get; set; }

    [JsonProperty("prize")]
    public int Prize { get; set; }

    public override int Count => Grind + Prize + BuyCount;

    public int BuyCount => _packs.Sum(static pack => pack.BuyValue);

    /// <summary>In money.</summary>
    public float RealCost => _packs.Sum(static pack => pack.RealValue);

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<TokenCachedCurrencyPack> BuyHistory => _packs;

    public abstract ECurrency Currency { get; }

    public void AddBuyHistory(TokenCachedCurrencyPack pack)
    {
        _packs.Add(pack);
        Sort();
    }

    /// <returns>The part that was spent; null, and nothing spent, when there is not enough.</returns>
    public TokenCachedCurrency? Substract(ECurrency currency, int amount)
    {
        if (currency != Currency || amount < 0 || Count < amount)
            return null;
        int grind = int.Min(Grind, amount);
        int prize = int.Min(Prize, amount - grind);
        Grind -= grind;
        Prize -= prize;
        return Create(currency, grind, prize, TakePacks(amount - grind - prize));
    }

    public void Redenominate(int quot)
    {
        Grind *= quot;
        Prize *= quot;
        foreach (var pack in _packs)
            pack.BuyValue *= quot;
    }

    private List<TokenCachedCurrencyPack> TakePacks(int rest)
    {
        var taken = new List<TokenCachedCurrencyPack>();
        while (rest > 0)
        {
            var pack = _packs[0];
            if (rest >= pack.BuyValue)
            {
                _packs.RemoveAt(0);
                taken.Add(pack);
                rest -= pack.BuyValue;
                continue;
            }
            float cost = pack.RealValue * rest / pack.BuyValue;
            taken.Add(new TokenCachedCurrencyPack(cost, rest));
            pack.RealValue -= cost;
            pack.BuyValue -= rest;
            break;
        }
        return taken;
    }

    private void Sort() => _packs.Sort(static (a, b) => a.Timestamp.CompareTo(b.Timestamp));

    [OnDeserialized]
    private void HandleRead(StreamingContext context) => Sort();
}

public sealed class TokenCachedCrystals(int grind = 0, int prize = 0, List<TokenCachedCurrencyPack>? packs = null) : TokenCachedCurrency(grind, prize, packs)
{
    public override ECurrency Currency => ECurrency.Crystals;
}

public sealed class TokenCachedCoins(int grind = 0, int prize = 0, List<TokenCachedCurrencyPack>? packs = null) : TokenCachedCurrency(grind, prize, packs)
{
    public override ECurrency Currency => ECurrency.Coins;
}
