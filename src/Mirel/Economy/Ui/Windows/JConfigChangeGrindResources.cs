namespace UI;

/// <summary>Materials that look different now.</summary>
[method: JsonConstructor]
public sealed class JConfigChangeGrindResources(
    [JsonProperty("common")] List<TokenChangedIcon>? commonResources,
    [JsonProperty("rare")] List<TokenChangedIcon>? rareResources,
    [JsonProperty("epic")] List<TokenChangedIcon>? epicResources) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "changes/grind_resources";

    [JsonProperty("common")]
    public List<TokenChangedIcon> CommonResources { get; } = commonResources ?? [];

    [JsonProperty("rare")]
    public List<TokenChangedIcon> RareResources { get; } = rareResources ?? [];

    [JsonProperty("epic")]
    public List<TokenChangedIcon> EpicResources { get; } = epicResources ?? [];
}
