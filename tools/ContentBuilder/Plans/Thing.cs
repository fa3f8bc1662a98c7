using System.Numerics;
using ContentBuilder.Configs;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Plans;

/// <summary>
/// A file of content/objects: what an object is and how it looks, in one. It becomes two records, the kind under
/// "objects/" and its looks under "visuals/".
/// </summary>
/// <param name="Layer">The list of a place that it belongs to.</param>
/// <param name="Size">Cells along x and along y.</param>
public sealed record Thing(string Name, string Layer, (int X, int Y) Size, IReadOnlyList<ConfigRecord> Records)
{
    private const string Objects = "objects";
    private const int CellWidth = 100;
    private const int CellHeight = 50;

    private static readonly string[] Placeholders = ["placeholder_default", "placeholder_tip"];

    public static Thing Read(string name, string file, PictureSizes pictures)
    {
        if (ConfigRecord.Parse(file) is not JObject kind)
            throw new ContentError(file, 1, "An object is written in braces.");
        var (look, visual) = (Take(kind, "look"), Take(kind, "visual") as JObject);
        kind.TryAdd("type", "object");
        // Only what is in a state stands in anybody's way.
        if (LayerOf((string?)kind["type"]) == Objects)
            kind.TryAdd("state", new JObject { ["start"] = new JObject() });
        var size = SizeOf(kind["size"], file);
        var records = new List<ConfigRecord> { new($"configs/objects/{name}", file, kind) };
        if (look is not null)
        {
            var key = NameLook(kind, name);
            var looks = new LookReader(file, size, pictures).Read(look);
            ShowStatesByName(kind, looks);
            if (visual is null || (string?)visual["type"] is null or "STATIC")
                CheckFrames(kind, looks, file);
            records.Add(new ConfigRecord($"visuals/{key}", file, MakeVisual(size, looks, visual)));
        }
        else if (kind["lib"]?["object"] is null)
        {
            throw new ContentError(file, 1, "The object needs a \"look\", or \"lib\" with the \"object\" that it looks like.");
        }
        return new Thing(name, LayerOf((string?)kind["type"]), size, records);
    }

    /// <summary>The looks bear the object's own name unless "lib" has another one.</summary>
    private static string NameLook(JObject kind, string name)
    {
        if (kind["lib"] is not JObject lib)
            kind["lib"] = lib = [];
        lib.TryAdd("object", name);
        return (string)lib["object"]!;
    }

    /// <summary>A state that says nothing else shows the look of its own name.</summary>
    private static void ShowStatesByName(JObject kind, JObject looks)
    {
        foreach (var state in (kind["state"] as JObject)?.Properties() ?? [])
            if (state.Value is JObject settings && !settings.ContainsKey("frame"))
                settings["frame"] = looks.ContainsKey(state.Name) ? state.Name : 1;
    }

    private static void CheckFrames(JObject kind, JObject looks, string file)
    {
        foreach (var frame in kind.SelectTokens("state.*.frame"))
            if (frame.Type == JTokenType.String && !looks.ContainsKey((string)frame!))
                throw new ContentError(file, LineOf(frame), $"There is no look \"{frame}\".");
    }

    private static JObject MakeVisual((int X, int Y) size, JObject looks, JObject? more)
    {
        var record = new JObject { ["type"] = "STATIC", ["xlen"] = size.X, ["ylen"] = size.Y, ["animation_behaviour"] = "Thing" };
        record["states"] = new JArray(looks.Properties().Select(state => new JObject { ["id"] = state.Name, ["frames"] = new JArray(state.Value) }));
        foreach (var member in more?.Properties() ?? [])
            record[member.Name] = member.Value;
        return record;
    }

    private static string LayerOf(string? type) => type?.ToLowerInvariant() switch
    {
        "floor" => "floors",
        "topfloor" => "topfloors",
        "fow_decor" => "fow_decor",
        _ => Objects,
    };

    private static (int X, int Y) SizeOf(JToken? size, string file) => size switch
    {
        null => (1, 1),
        JArray { Count: 2 } and [{ Type: JTokenType.Integer } x, { Type: JTokenType.Integer } y] when (int)x > 0 && (int)y > 0 => ((int)x, (int)y),
        _ => throw new ContentError(file, LineOf(size), "\"size\" is written [cells along x, cells along y]."),
    };

    private static JToken? Take(JObject json, string key)
    {
        var value = json[key];
        json.Remove(key);
        return value;
    }

    private static int LineOf(JToken json) => ((IJsonLineInfo)json).LineNumber;

    /// <summary>Puts pictures with their pivots on the middle of the footprint.</summary>
    private sealed class LookReader(string file, (int X, int Y) size, PictureSizes pictures)
    {
        /// <summary>From the far corner of the nearest cell, where the object's place is; y down.</summary>
        private readonly Vector2 _middle = new((size.Y - size.X) * CellWidth / 4f, CellHeight - (size.X + size.Y) * CellHeight / 4f);

        /// <summary>One look, or several by name. A look is a picture or a list of them, the farthest first.</summary>
        public JObject Read(JToken look) =>
            look is JObject named && !named.ContainsKey("tile")
                ? new JObject(named.Properties().Select(state => new JProperty(state.Name, ReadTiles(state.Value))))
                : new JObject { ["start"] = ReadTiles(look) };

        private JArray ReadTiles(JToken tiles) => new((tiles as JArray ?? new JArray(tiles)).Select(ReadTile));

        private JObject ReadTile(JToken tile)
        {
            if (tile.Type == JTokenType.String)
                tile = new JObject { ["tile"] = tile };
            if (tile is not JObject record || (string?)record["tile"] is not { } name)
                throw new ContentError(file, LineOf(tile), "A picture is written as its name, or as { \"tile\": name, \"at\": [right, down] }.");
            var corner = _middle + AtOf(record);
            if (!Placeholders.Contains(name))
            {
                var picture = pictures.Find(name) ?? throw new ContentError(file, LineOf(record["tile"]!), $"There is no picture \"{name}\".");
                corner -= new Vector2(
                    (bool?)record["fx"] == true ? picture.Size.X - picture.Pivot.X : picture.Pivot.X,
                    (bool?)record["fy"] == true ? picture.Size.Y - picture.Pivot.Y : picture.Pivot.Y) / picture.Unit;
            }
            (record["x"], record["y"]) = (corner.X, corner.Y);
            return record;
        }

        private Vector2 AtOf(JObject tile) => Take(tile, "at") switch
        {
            null => Vector2.Zero,
            JArray { Count: 2 } at => new Vector2((float)at[0], (float)at[1]),
            var other => throw new ContentError(file, LineOf(other), "\"at\" is written [right, down], in pixels."),
        };
    }
}
