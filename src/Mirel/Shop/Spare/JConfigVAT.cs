namespace Mirel.Shop;

/// <summary>Tax rates by name.</summary>
public sealed class JConfigVAT(string? self) : JConfigPure(self, false)
{
    [JsonProperty("vat")]
    public Dictionary<string, float> Vat { get; set => field = value ?? []; } = [];
}
