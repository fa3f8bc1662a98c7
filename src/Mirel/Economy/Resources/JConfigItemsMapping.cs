using MessagePack;

namespace Mirel.Economy;

/// <summary>Items that have a new id. Players keep what they have of them.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigItemsMapping(Dictionary<string, string>? map, [JsonProperty("remapping_message")] TokenMigrationMessage? message)
    : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "rules/items_mapping";

    /// <summary>From the old id to the new one.</summary>
    [Key(0), JsonProperty("map")]
    public Dictionary<string, string> Map { get; } = map ?? [];

    /// <summary>For players who had any of them.</summary>
    [Key(1), JsonProperty("remapping_message")]
    public TokenMigrationMessage? Message { get; } = message;
}

/// <summary>Tells what has changed since the player was here, and makes up for it.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenMigrationMessage(string? header, string? description, string? image, [JsonProperty("reward")] List<TokenReward>? rewards) : TokenBase
{
    /// <summary>Key of the title.</summary>
    [Key(0), JsonProperty("header")]
    public string? Header { get; } = header;

    /// <summary>Key of the text.</summary>
    [Key(1), JsonProperty("description")]
    public string? Description { get; } = description;

    [Key(2), JsonProperty("image")]
    public string? Image { get; } = image;

    [Key(3), JsonProperty("reward")]
    public List<TokenReward>? Rewards { get; } = rewards;
}

/// <summary>A picture that was replaced.</summary>
[method: JsonConstructor]
public sealed class TokenChangedIcon([JsonProperty("old_icon")] string? oldIcon, [JsonProperty("new_icon")] string? newIcon) : TokenBase
{
    private const string None = "none";

    [JsonProperty("old_icon")]
    public string OldIcon { get; } = oldIcon ?? None;

    [JsonProperty("new_icon")]
    public string NewIcon { get; } = newIcon ?? None;
}
