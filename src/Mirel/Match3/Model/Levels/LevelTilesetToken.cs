using MessagePack;

namespace Match3;

/// <summary>The pictures behind a range of tile numbers, as map editors write them.</summary>
[MessagePackObject, JsonObject(MemberSerialization.OptIn, MissingMemberHandling = MissingMemberHandling.Ignore)]
[method: JsonConstructor, SerializationConstructor]
public sealed class LevelTilesetToken(int firstgid, Dictionary<string, LevelTilesetToken.TileToken>? tiles) : TokenBase
{
    [Key(0), JsonProperty("firstgid")]
    public int FirstTileGlobalID { get; set; } = firstgid;

    /// <summary>By local tile number, which counts from <see cref="FirstTileGlobalID"/>.</summary>
    [Key(1), JsonProperty("tiles")]
    public Dictionary<string, TileToken>? Tiles { get; set; } = tiles;

    [MessagePackObject, JsonObject(MemberSerialization.OptIn, MissingMemberHandling = MissingMemberHandling.Ignore)]
    [method: JsonConstructor, SerializationConstructor]
    public sealed class TileToken(string? image) : TokenBase
    {
        [Key(0), JsonProperty("image")]
        public string? ImageName { get; set; } = image;
    }
}
