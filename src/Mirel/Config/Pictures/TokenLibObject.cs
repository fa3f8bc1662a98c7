using System.Diagnostics.CodeAnalysis;
using MessagePack;
using Mirel.Location.Config;

namespace Mirel.Config;

/// <summary>A picture as configs name it: an id in an atlas folder.</summary>
[MessagePackObject]
public class TokenLibObject : TokenBase, ITokenImage
{
    public const string DELIMITER = "/";
    public const string ICON = "icon";
    public const string NONE = "none";
    public const string PROPERTY_id = "id";
    public const string PROPERTY_swf = "swf";

    private string _swf = ICON;
    private string? _path;

    [JsonConstructor, SerializationConstructor]
    public TokenLibObject(string? id, string? swf)
    {
        Id = id ?? NONE;
        Swf = swf;
    }

    /// <summary>The folder of all icons on the content server, with a slash at its end.</summary>
    [IgnoreMember]
    public static string ICONS_URL { get; set; } = "http://127.0.0.1:8080/m3/content/icons/";

    [Key(0), JsonProperty(PROPERTY_id)]
    public string Id
    {
        get;
        set => (field, _path) = (value, null);
    }

    /// <summary>The atlas folder. Two old names read as their new ones.</summary>
    [Key(1), JsonProperty(PROPERTY_swf)]
    [AllowNull]
    public string Swf
    {
        get => _swf switch
        {
            "tipicon" => ICON,
            "characters" => "person",
            _ => _swf,
        };
        set => (_swf, _path) = (value ?? ICON, null);
    }

    [IgnoreMember]
    public bool CanBeAbsent { get; set; }

    [IgnoreMember]
    public bool HasIcon => Id is not ("" or NONE);

    public static string GetPath(string? swf, string id) => swf.IsFilled() ? swf + DELIMITER + id : id;

    /// <summary>The icon in the "lib" block of an item's config; null when there is none, which is reported.</summary>
    public static TokenLibObject? GetFromConfig(string item)
    {
        if (ConfigManager.GetRawConfig(item) is not { } config)
            return Missing("Config not found for item = " + item);
        if (config["lib"] is not { } lib)
            return Missing("Lib not found in config for item = " + item);
        return ConfigManager.GetFromRaw<TokenLib>(lib) is { } block
            ? block.Icon
            : Missing($"TokenLib not found for {lib}item {item}");
    }

    public string GetName() => Id;

    /// <summary>Asked for again and again by those who show pictures.</summary>
    public virtual string GetPath() => _path ??= GetPath(Swf, Id);

    public string GetUrl() => ICONS_URL + GetPath() + ".png";

    public string GetVisualTokenName() => $"{Swf}_{Id}";

    public bool IsNeedCacheToDisk() => true;

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty(PROPERTY_id, Id, flags).AddProperty(PROPERTY_swf, Swf, flags) ?? "";

    private static TokenLibObject? Missing(string message)
    {
        BugTrack.NotifyError(BugData.Get(typeof(TokenLibObject)).Add(message));
        return null;
    }
}

/// <summary>A picture as an object or, shorter, as one string: its whole path.</summary>
public sealed class TokenLibObjectConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(string) || objectType == typeof(TokenLibObject);

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) => reader.TokenType switch
    {
        JsonToken.StartObject => serializer.Deserialize(reader, objectType),
        JsonToken.String => new TokenLibObject((string?)reader.Value, ""),
        JsonToken.Null => null,
        _ => throw new NotImplementedException($"{reader.Path} is no picture: {reader.Value}"),
    };

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(value is TokenLibObject picture ? picture.GetPath() : value);
}
