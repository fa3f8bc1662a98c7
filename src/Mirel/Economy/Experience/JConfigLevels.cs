using System.Globalization;

namespace Mirel.Economy;

/// <summary>Levels that take equally much experience and bring the same reward.</summary>
[method: JsonConstructor]
public sealed class TokenLevelRange(
    [JsonProperty("exp_cap")] int expCap,
    int value,
    [JsonProperty("end_value")] int endValue,
    List<TokenReward>? reward) : TokenBase
{
    /// <summary>For each level.</summary>
    [JsonProperty("exp_cap")]
    public int ExpCap { get; } = expCap;

    /// <summary>The first level.</summary>
    [JsonProperty("value")]
    public int Value { get; } = value;

    /// <summary>The last level.</summary>
    [JsonProperty("end_value")]
    public int EndValue { get; } = endValue;

    /// <summary>For reaching any of them.</summary>
    [JsonProperty("reward")]
    public List<TokenReward> Reward { get; } = reward ?? [];
}

/// <param name="Exp">The total with which the level is left.</param>
/// <param name="Reward">For reaching it.</param>
public sealed record LevelData(int Exp, string Name, List<TokenReward> Reward);

/// <summary>The levels of the player.</summary>
[method: JsonConstructor]
public sealed class JConfigLevels(List<TokenLevelRange>? ranges) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/level";

    private const int DefaultExp = 1000;
    private const int DefaultCrystals = 5;

    [JsonProperty("ranges")]
    public List<TokenLevelRange> Ranges { get; } = ranges ?? [];

    /// <summary>Level 1 comes first.</summary>
    public List<LevelData> Levels => field ??= [.. Enumerable.Range(1, Ranges.Select(static range => range.EndValue).DefaultIfEmpty().Max()).Select(GetLevel)];

    private LevelData GetLevel(int level)
    {
        string name = level.ToString(CultureInfo.InvariantCulture);
        return Ranges.Find(range => range.Value <= level && level <= range.EndValue) is { } range
            ? new LevelData(level * range.ExpCap, name, range.Reward)
            : new LevelData(level * DefaultExp, name, [new TokenReward(PortfolioManager.RESOURCES_CRYSTAL, DefaultCrystals)]);
    }
}
