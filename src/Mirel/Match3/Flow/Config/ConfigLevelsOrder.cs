using MessagePack;

namespace Match3.Infrastructure;

/// <summary>Which levels follow one another.</summary>
[MessagePackObject]
public sealed class ConfigLevelsOrder() : JConfigInstance<ConfigLevelsOrder>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "match3/levels_order";

    [IgnoreMember]
    public static ConfigLevelsOrder Instance => GetInstance(CONFIG_PATH);

    /// <summary>Also before the configs are ready.</summary>
    public static ConfigLevelsOrder GetInstanceByMigration() => GetInstanceWithoutCheckReady(CONFIG_PATH);

    /// <summary>By the questline's short name.</summary>
    [Key(0), JsonProperty("questlines"), NamesRecords(JConfigTiledLevel.CONFIG_PATH)]
    public Dictionary<string, TokenLevelOrder[]> QuestLines { get; set; } = [];

    /// <summary>What a player reads who has won all levels.</summary>
    [Key(1), JsonProperty("end_levels")]
    public TokenEndLevelsMessage? EndLevelsMessageData { get; set; }
}

[MessagePackObject]
[method: JsonConstructor]
public sealed class TokenEndLevelsMessage(string? header, string? description, string? image) : TokenBase
{
    /// <summary>Key of the title.</summary>
    [Key(0), JsonProperty("header")]
    public string? Header { get; } = header;

    /// <summary>Key of the text.</summary>
    [Key(1), JsonProperty("description")]
    public string? Description { get; } = description;

    [Key(2), JsonProperty("image")]
    public string? Image { get; } = image;
}
