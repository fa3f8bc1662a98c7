using MessagePack;

namespace Mirel.Location.Config;

/// <summary>The pictures of an item or of a kind of object.</summary>
[MessagePackObject]
public sealed class TokenLib : TokenBase
{
    [Key(0), JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; set; }

    [Key(1), JsonProperty("back_icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? BackIcon { get; set; }

    [Key(2), JsonProperty("newsicon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? NewsIcon { get; set; }

    /// <summary>How the object looks on the location.</summary>
    [Key(3), JsonProperty("object"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Object { get; set; }

    /// <summary>The name of its record under "visuals/".</summary>
    public string? GetObjectKey() => Object is { Swf: "" } ? Object.Id : Object?.GetVisualTokenName();
}
