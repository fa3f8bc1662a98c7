using MessagePack;

namespace Mirel.Quests;

/// <summary>Quests that are counted among the player's statistics, by config path.</summary>
[MessagePackObject]
public sealed class JConfigMonetizationQuests() : JConfigPure(CONFIG_NAME, logging: false)
{
    public const string CONFIG_NAME = "monetizations_quests";

    /// <summary>Those of main questlines.</summary>
    [Key(0), JsonProperty("main")]
    public List<string> MainLines { get; set; } = [];

    /// <summary>Those of side questlines.</summary>
    [Key(1), JsonProperty("side")]
    public List<string> SideLines { get; set; } = [];

    [IgnoreMember]
    public int TotalCount => MainLines.Count + SideLines.Count;
}
