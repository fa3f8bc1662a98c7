using MessagePack;

namespace Mirel.Economy;

public enum ResourceType
{
    normal = 0,
    common = 1,
    rare = 2,
    epic = 3,
    quest = 4,
    exp = 5,
    real = 6,
    unique = 7,
    match3 = 8,
}

/// <summary>How an item looks, what it is called and where it comes from. Its path is the id of the item.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigResource(
    TokenLibResource? lib,
    string? title,
    string? description,
    [JsonProperty("tool_type")] ResourceType resourceType,
    [JsonProperty("conditions")] TokenCraftObjectCondition? condition) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "resources/|craft_items/";

    [Key(0), JsonProperty("lib")]
    public TokenLibResource? Lib { get; } = lib;

    /// <summary>Key of its name.</summary>
    [Key(1), JsonProperty("title")]
    public string? Title { get; } = title;

    [Key(2), JsonProperty("description")]
    public string? Description { get; } = description;

    [Key(3), JsonProperty("tool_type"), JsonConverter(typeof(EnumAsStringConverter<ResourceType>))]
    public ResourceType ResourceType { get; } = resourceType;

    [Key(4), JsonProperty("conditions")]
    public TokenCraftObjectCondition? Condition { get; } = condition;

    /// <summary>Null for an item without a record.</summary>
    public static JConfigResource? Find(string? item) =>
        item.IsFilled() ? ConfigManager.FindConfig<JConfigResource>(item) : null;

    [IgnoreMember]
    public bool CanBeCrafted => Condition is { Craft: not 0 };

    [IgnoreMember]
    public bool CanBePurchased => Condition is { Shop: not 0 };

    [IgnoreMember]
    public bool CanBeFound => Condition is { Find: not 0 };

    [IgnoreMember]
    public bool CanBeGrindedInM3 => Condition is { } condition && !condition.PlaceToFind.IsFilled() && condition.Item.IsFilled();
}

/// <summary>The pictures of an item.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenLibResource(
    TokenLibObject? icon, [JsonProperty("back_icon"), JsonConverter(typeof(TokenLibObjectConverter))] TokenLibObject? backIcon, int[]? packs) : TokenBase
{
    [Key(0), JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; } = icon;

    /// <summary>Behind it where rewards are shown.</summary>
    [Key(1), JsonProperty("back_icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? BackIcon { get; } = backIcon;

    /// <summary>Amounts with a picture of their own: the icon's name with "_0" for the first, and so on.</summary>
    [Key(2), JsonProperty("packs")]
    public int[]? Packs { get; } = packs;

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("icon", Icon, flags).AddProperty("back_icon", BackIcon, flags) ?? "";
}

/// <summary>How an item can be had. Numbers are flags.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenCraftObjectCondition(
    int craft,
    int shop,
    int find,
    [JsonProperty("find_placed")] string? placeToFind,
    string? item,
    [JsonProperty("description")] string? findDescriptionKey) : TokenBase
{
    [Key(0), JsonProperty("craft")]
    public int Craft { get; } = craft;

    [Key(1), JsonProperty("shop")]
    public int Shop { get; } = shop;

    [Key(2), JsonProperty("find")]
    public int Find { get; } = find;

    [Key(3), JsonProperty("find_placed")]
    public string? PlaceToFind { get; } = placeToFind;

    /// <summary>What gives it.</summary>
    [Key(4), JsonProperty("item")]
    public string? Item { get; } = item;

    /// <summary>Key of the hint on where to look.</summary>
    [Key(5), JsonProperty("description")]
    public string? FindDescriptionKey { get; } = findDescriptionKey;
}
