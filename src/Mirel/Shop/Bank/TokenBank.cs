using System.Runtime.Serialization;

namespace Mirel.Shop;

/// <summary>The lots for players with certain currencies.</summary>
public sealed class TokenBank : TokenBase
{
    public const char CURRENCY_DELIMITER = ',';

    /// <summary>For all whose currency no bank names.</summary>
    public const string DEFAULT_CURRENCY = "DEFAULT";

    private const string DefaultOrder = "default";

    private List<string>? _currencyList;

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("currency")]
    public string Currency { get; set => field = value.IsFilled() ? value : DEFAULT_CURRENCY; } = DEFAULT_CURRENCY;

    /// <summary>The lots, by their ids.</summary>
    [JsonProperty("real")]
    public OrderedDictionary<string, TokenBankItem> Real { get; set => field = value ?? []; } = [];

    /// <summary>The lots in the order in which each segment of players sees them.</summary>
    [JsonProperty("slot_order")]
    public Dictionary<string, List<string>> SlotOrder { get; set => field = value ?? []; } = [];

    [JsonProperty("player_choice")]
    public List<string> PlayerChoiceSets { get; set => field = value ?? []; } = [];

    [JsonProperty("best_price")]
    public List<string> BestPriceSets { get; set => field = value ?? []; } = [];

    public List<string> CurrencyList => _currencyList ??= [.. Currency.Split(CURRENCY_DELIMITER)];

    /// <summary>The lots as this player sees them, since the last <see cref="UpdateSortedTokens"/>.</summary>
    public List<TokenBankItem> SortedTokens { get; } = [];

    public List<string> GetSortedLotIds()
    {
        string segment = JConfigUserSegment.ChooseSegment(ESegmentPurpose.Bank).Segment ?? DefaultOrder;
        return SlotOrder.GetValueOrDefault(segment) ?? SlotOrder.GetValueOrDefault(DefaultOrder) ?? [.. Real.Keys.Order(StringComparer.Ordinal)];
    }

    public void UpdateSortedTokens()
    {
        SortedTokens.Clear();
        foreach (string id in GetSortedLotIds())
        {
            if (Real.TryGetValue(id, out var lot))
                SortedTokens.Add(lot);
            else
                Log.Error(LogSegment.GD, "Error:", id, "- wrong bank lot name! Check bank config.");
        }
    }

    public TokenBankItem? GetTokenBankItem(string productId) => Real.Values.FirstOrDefault(lot => lot.GetProductId() == productId);

    [OnDeserialized]
    private void HandleRead(StreamingContext context)
    {
        foreach (var (id, lot) in Real)
            lot.LotId = id;
    }
}
