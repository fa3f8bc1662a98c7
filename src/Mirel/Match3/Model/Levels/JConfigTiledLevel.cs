using System.Globalization;
using MessagePack;

namespace Match3;

/// <summary>
/// A level file. Files straight from a map editor carry tilesets; reading one replaces them by <see cref="Tiles"/>
/// and drops what the level doesn't use. Their further keys mean nothing here.
/// </summary>
[MessagePackObject, JsonObject(MemberSerialization.OptIn, MissingMemberHandling = MissingMemberHandling.Ignore)]
public sealed class JConfigTiledLevel : JConfigPure, IChecked
{
    /// <summary>The folder of all levels.</summary>
    public const string CONFIG_PATH = "match3/levels/";

    [JsonConstructor, SerializationConstructor]
    public JConfigTiledLevel(
        int width,
        int height,
        LevelLayerToken[]? layers,
        LevelPropertiesToken? properties,
        LevelTilesetToken[]? tilesets,
        Dictionary<int, string>? tiles) : base(null, false)
    {
        Width = width;
        Height = height;
        Layers = layers ?? [];
        Properties = properties;
        Tilesets = tilesets;
        Tiles = tiles;
        RemoveExcessData();
    }

    [Key(0), JsonProperty("width")]
    public int Width { get; set; }

    [Key(1), JsonProperty("height")]
    public int Height { get; set; }

    [Key(2), JsonProperty("layers")]
    public LevelLayerToken[] Layers { get; set; }

    [Key(3), JsonProperty("properties")]
    public LevelPropertiesToken? Properties { get; set; }

    [Key(4), JsonProperty("tilesets", NullValueHandling = NullValueHandling.Ignore)]
    public LevelTilesetToken[]? Tilesets { get; set; }

    /// <summary>The name of each tile number; it tells what stands in the cell.</summary>
    [Key(5), JsonProperty("tiles")]
    public Dictionary<int, string>? Tiles { get; set; }

    /// <summary>"../tiles/gem_fire.png" gives "gem_fire".</summary>
    public static string GetImageName(string? imagePath)
    {
        var file = imagePath?[(imagePath.LastIndexOf('/') + 1)..] ?? "";
        var dot = file.IndexOf('.');
        return dot >= 0 ? file[..dot] : throw new InvalidDataException($"The tile image '{imagePath}' has no extension.");
    }

    IEnumerable<string> IChecked.FindFaults() =>
        LevelCheck.Check("", this).Select(static fault => fault.Layer is null ? fault.Problem : $"Layer '{fault.Layer}': {fault.Problem}");

    private void RemoveExcessData()
    {
        if (Tilesets is null)
            return;
        Layers = [.. Layers.Where(layer => layer.Data.Any(tile => tile != 0))];
        var compact = new Dictionary<int, int> { [0] = 0 };
        foreach (var layer in Layers)
        {
            foreach (var tile in layer.Data)
                compact.TryAdd(tile, compact.Count);
            layer.Data = [.. layer.Data.Select(tile => compact[tile])];
        }
        Tiles = new Dictionary<int, string> { [0] = "" };
        foreach (var tileset in Tilesets)
        {
            foreach (var (local, tile) in tileset.Tiles ?? [])
            {
                if (!int.TryParse(local, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
                    throw new InvalidDataException($"A tileset has the tile '{local}': tiles are numbers.");
                if (compact.TryGetValue(tileset.FirstTileGlobalID + number, out var used) && !Tiles.ContainsKey(used))
                    Tiles.Add(used, GetImageName(tile.ImageName));
            }
        }
        Tilesets = null;
    }
}
