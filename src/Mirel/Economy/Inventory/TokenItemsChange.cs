namespace Mirel.Economy;

/// <summary>How far the exchange of old items for new ones has come.</summary>
public sealed class TokenItemsChange : TokenBase
{
    /// <summary>Of the exchange that was applied last.</summary>
    [JsonProperty("revision")]
    public int ExchangeRevision { get; set; }

    /// <summary>It changed at least one item.</summary>
    [JsonProperty("has_exchanged_items")]
    public bool HasExchangedItems { get; set; }

    [JsonProperty("warnings_showed_count")]
    public int ShowedWarnings { get; set; }
}
