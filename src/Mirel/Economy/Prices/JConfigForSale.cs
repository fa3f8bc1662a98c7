namespace Mirel.Economy;

/// <summary>What the page of something for sale shows beside the goods themselves.</summary>
public abstract class JConfigForSale<T> : JConfigWithCache<T> where T : JConfigForSale<T>, new()
{
    [JsonProperty("header")]
    public string? Header { get; set; }

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("icon")]
    public string? Icon { get; set; }

    [JsonProperty("background")]
    public TokenBackground? Background { get; set; }

    /// <summary>Where the picture stands.</summary>
    [JsonProperty("person")]
    public TokenLibPerson? Person { get; set; }
}
