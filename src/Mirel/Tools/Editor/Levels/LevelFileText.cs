/*
 * Lays out a level as JSON text by hand and offers flat views of it for comparison. A new level
 * goes through the short Write; OpenedLevel.Merge first compares two results of Describe and, if
 * they differ, calls the longer Write with the file's layer order and merged properties. Tile
 * numbers are resolved to ids in Describe, so mere renumbering is no change.
 */
using System.Globalization;
using System.Text;
using Match3;
using Newtonsoft.Json.Linq;

namespace LevelEditor;

/// <summary>Writes level files as people read them: a row of the board is a row of text.</summary>
public static class LevelFileText
{
    public static string Write(JConfigTiledLevel level) => Write(level, [], JObject.FromObject(PropertiesOf(level)));

    /// <param name="order">The names of the layers that come first, whatever they hold; others only when they hold something.</param>
    public static string Write(JConfigTiledLevel level, IReadOnlyList<string> order, JObject properties)
    {
        // The sort is stable: with order "board", "items", the layers items, gates, board come out
        // as board, items, gates. Layers without a place in the order keep their sequence at the
        // end.
        var layers = level.Layers
            .Where(layer => order.Contains(layer.Name) || layer.Data.Any(static tile => tile != 0))
            .OrderBy(layer => order.Contains(layer.Name) ? order.ToList().IndexOf(layer.Name!) : int.MaxValue)
            .ToList();
        // Tiles that no written layer uses are dropped; the added 0 keeps the empty tile's entry
        // even when no cell is empty.
        var used = layers.SelectMany(static layer => layer.Data).Append(0).ToHashSet();
        var text = new StringBuilder("{\n");
        text.Append(CultureInfo.InvariantCulture, $"  \"width\": {level.Width},\n  \"height\": {level.Height},\n");
        AppendMap(text, "tiles", level.Tiles!.Where(tile => used.Contains(tile.Key)).OrderBy(static tile => tile.Key)
            .Select(static tile => (tile.Key.ToString(CultureInfo.InvariantCulture), tile.Value)));
        text.Append(",\n  \"layers\": [\n");
        text.AppendJoin(",\n", layers.Select(layer => Describe(layer, level.Width)));
        text.Append("\n  ],\n");
        // Values are written as text, numbers too, and null becomes empty text.
        AppendMap(text, "properties", properties.Properties().Select(static property => (property.Name, (string?)property.Value ?? "")));
        return text.Append("\n}\n").ToString();
    }

    /// <summary>As files have them.</summary>
    public static Dictionary<string, string> PropertiesOf(JConfigTiledLevel level) =>
        JObject.FromObject(level.Properties!).Properties().ToDictionary(static property => property.Name, static property => (string?)property.Value ?? "");

    /// <summary>All that makes up the level, whatever numbers its tiles have.</summary>
    public static JObject Describe(JConfigTiledLevel level) => new()
    {
        ["size"] = $"{level.Width} × {level.Height}",
        ["layers"] = new JObject(level.Layers.Select(layer => new JProperty(layer.Name!, string.Join(' ', layer.Data.Select(tile => level.Tiles![tile]))))),
        ["properties"] = JObject.FromObject(PropertiesOf(level)),
    };

    private static string Describe(LevelLayerToken layer, int width)
    {
        // The widest number sets the padding, so columns line up: beside 12, a 3 is written as "
        // 3". Max throws on a layer without cells.
        int digits = layer.Data.Max(static tile => tile.ToString(CultureInfo.InvariantCulture).Length);
        var rows = layer.Data
            .Chunk(width)
            .Select(row => "        " + string.Join(", ", row.Select(tile => tile.ToString(CultureInfo.InvariantCulture).PadLeft(digits))));
        return $"    {{\n      \"name\": {JsonConvert.ToString(layer.Name)},\n      \"data\": [\n{string.Join(",\n", rows)}\n      ]\n    }}";
    }

    /// <summary>
    /// Ends without a line break, so that the caller can put a comma after the brace. Keys and
    /// values are escaped by JsonConvert.
    /// </summary>
    private static void AppendMap(StringBuilder text, string name, IEnumerable<(string Key, string Value)> entries)
    {
        text.Append("  \"").Append(name).Append("\": {\n");
        text.AppendJoin(",\n", entries.Select(static entry => $"    {JsonConvert.ToString(entry.Key)}: {JsonConvert.ToString(entry.Value)}"));
        text.Append("\n  }");
    }
}
