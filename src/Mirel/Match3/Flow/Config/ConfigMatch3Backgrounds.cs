namespace Match3.Infrastructure;

/// <summary>What can stand behind the board, by the location that the level was started from.</summary>
public sealed class ConfigMatch3Backgrounds() : JConfigPure(null, logging: false)
{
    public const string CONFIG_PATH = "match3/backgrounds";

    [JsonProperty("housesMatch3Backgrounds")]
    public Dictionary<string, string[]>? HousesBackgrounds { get; set; }
}
