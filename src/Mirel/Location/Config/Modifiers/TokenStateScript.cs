using System.ComponentModel;

namespace Mirel.Location.Config;

public enum ModifierScriptType
{
    CraftWindow = 0,
    RepairWindow = 1,
    M3Level = 2,
}

/// <summary>A window or a match-3 level is completed.</summary>
public sealed class TokenStateScript : TokenStateModifier
{
    [JsonProperty("type")]
    public ModifierScriptType Type { get; set; }

    /// <summary>The next state after a failure.</summary>
    [JsonProperty("failstate")]
    public string? FailState { get; set; }

    /// <summary>How many levels in a row.</summary>
    [JsonProperty("stages", DefaultValueHandling = DefaultValueHandling.Ignore), DefaultValue(1)]
    public int Stages { get; set; }

    /// <summary>Config path of the level; null for the player's next one.</summary>
    [JsonProperty("level")]
    public string? Level { get; set; }

    /// <summary>Without the level's description.</summary>
    [JsonProperty("quick_start")]
    public bool QuickStart { get; set; }

    /// <summary>Seconds of crafting or repair, before offers shorten them.</summary>
    [JsonProperty("time")]
    public int SourceTime { get; set; }

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; set; }

    /// <summary>Seconds of crafting or repair as they are right now.</summary>
    public int Time => EconomyNeighbours.Buffs.CalculateTimer(SourceTime);

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("type", Type, flags)
        .AddProperty("stages", Stages, flags)
        .AddProperty("time", Time, flags)
        .AddProperty("title", Title, flags)
        .AddProperty("icon", Icon, flags) ?? "";
}
