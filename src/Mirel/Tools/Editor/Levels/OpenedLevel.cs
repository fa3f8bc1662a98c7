using Match3;
using Newtonsoft.Json.Linq;

namespace LevelEditor;

/// <summary>Something of a level file that has no element here.</summary>
/// <param name="Layer">Its name in the file.</param>
/// <param name="Cell">On the editor's board.</param>
public readonly record struct ForeignTile(string Layer, IntVector2 Cell, string Id);

/// <summary>
/// A level file as it was when it was opened. What the editor can't draw stays in it, and what was not changed is written as it stood.
/// </summary>
public sealed class OpenedLevel
{
    private readonly JObject _source;
    private readonly string _text;
    private JConfigTiledLevel? _asOpened;

    private OpenedLevel(string text, JObject source, JConfigTiledLevel level, IntVector2 place, Margins margins, EditorConfiguration catalogue)
    {
        (_text, _source, Margins) = (text, source, margins);
        Tiles = level.Tiles ?? [];
        ForeignLayers = [.. level.Layers.Select(static layer => layer.Name ?? "").Except(M3EditorUtils.AllElementLayers.Select(EditorToTiledLevelConverter.GetLayerName))];
        Board.Init(M3LevelEditor.BoardSize);
        foreach (var layer in level.Layers)
        {
            for (int i = 0; i < layer.Data.Length; i++)
            {
                string id = Tiles.GetValueOrDefault(layer.Data[i], "");
                if (id.Length > 0)
                    Take(layer.Name ?? "", place + new IntVector2(i % level.Width, i / level.Width), id, catalogue);
            }
        }
        if (level.Properties is { } properties)
            SettingsReader.Read(properties, Settings);
    }

    public Board Board { get; } = new();

    public LevelSettings Settings { get; } = new();

    /// <summary>The numbers that the file gives to tiles.</summary>
    public Dictionary<int, string> Tiles { get; }

    /// <summary>Columns and rows around the cells that hold nothing.</summary>
    public Margins Margins { get; }

    public IReadOnlyList<string> ForeignLayers { get; }

    public List<ForeignTile> ForeignTiles { get; } = [];

    /// <summary>In the middle of the board.</summary>
    /// <exception cref="InvalidDataException">The level is larger than the board, or no level.</exception>
    public static OpenedLevel Read(string path, EditorConfiguration catalogue)
    {
        var (text, source, level) = Parse(path);
        var room = M3LevelEditor.BoardSize - new IntVector2(level.Width, level.Height);
        if (room.x < 0 || room.y < 0)
            throw new InvalidDataException($"{level.Width} × {level.Height} cells; the editor has {M3LevelEditor.BoardWidth} × {M3LevelEditor.BoardHeight}.");
        var opened = new OpenedLevel(text, source, level, new IntVector2(room.x / 2, room.y / 2), MarginsOf(level), catalogue);
        opened.Settings.LevelName = Path.GetFileNameWithoutExtension(path);
        return opened;
    }

    /// <summary>The level that was exported from this board, for what the board itself can't hold.</summary>
    /// <exception cref="InvalidDataException">It is no level.</exception>
    public static OpenedLevel ReadBeside(string path, Board board, IntVector2 shift, EditorConfiguration catalogue)
    {
        var (text, source, level) = Parse(path);
        var (before, behind) = MarginsOf(level);
        var margins = new Margins(
            Without(before, shift),
            Without(behind, new IntVector2(-shift.x, -shift.y)));
        var frame = LevelFrame.Of(board, shift, margins);
        return new OpenedLevel(text, source, level, frame.First - frame.Place, margins, catalogue);
    }

    /// <summary>From here on counts what differs.</summary>
    public void BeginEditing(Board board, LevelSettings settings) => _asOpened = new EditorToTiledLevelConverter(board, settings, this).GetConfig();

    /// <summary>The file with all that has changed.</summary>
    public string Merge(JConfigTiledLevel level)
    {
        var (now, then) = (LevelFileText.Describe(level), LevelFileText.Describe(_asOpened!));
        if (JToken.DeepEquals(now, then))
            return _text;
        var properties = (JObject?)_source["properties"]?.DeepClone() ?? [];
        foreach (var (key, value) in LevelFileText.PropertiesOf(level))
        {
            if (LevelFileText.PropertiesOf(_asOpened!)[key] != value)
                properties[key] = value;
        }
        var order = ((JArray)_source["layers"]!).Select(static layer => (string?)layer["name"] ?? "").ToList();
        return LevelFileText.Write(level, order, properties);
    }

    /// <summary>The level may have been exported before the draft was shifted.</summary>
    private static IntVector2 Without(IntVector2 margin, IntVector2 shift) =>
        new(Math.Max(margin.x - Math.Max(shift.x, 0), 0), Math.Max(margin.y - Math.Max(shift.y, 0), 0));

    private static (string Text, JObject Source, JConfigTiledLevel Level) Parse(string path)
    {
        string text = File.ReadAllText(path);
        try
        {
            return (text, JObject.Parse(text), JsonConvert.DeserializeObject<JConfigTiledLevel>(text)!);
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{Path.GetFileName(path)}: {e.Message}", e);
        }
    }

    private static Margins MarginsOf(JConfigTiledLevel level)
    {
        int[] cells = level.Layers.FirstOrDefault(static layer => layer.Name == "board")?.Data ?? [];
        var (columns, rows) = (new List<int>(), new List<int>());
        for (int i = 0; i < cells.Length; i++)
        {
            if (string.IsNullOrEmpty(level.Tiles?.GetValueOrDefault(cells[i])))
                continue;
            columns.Add(i % level.Width);
            rows.Add(i / level.Width);
        }
        return columns.Count == 0
            ? throw new InvalidDataException("The level has no cells.")
            : new Margins(new IntVector2(columns.Min(), rows.Min()), new IntVector2(level.Width - 1 - columns.Max(), level.Height - 1 - rows.Max()));
    }

    private void Take(string layer, IntVector2 cell, string id, EditorConfiguration catalogue)
    {
        if (catalogue.Find(id) is { HasKnownNumber: true } element && EditorToTiledLevelConverter.GetLayerName(element.ToolbarItem.Layer) == layer && Board.HasRoom(cell, element.Element.Size))
            Board.SetElement(new ElementPointer(cell, element.ToolbarItem.Layer), id, element.Element.Size);
        else
            ForeignTiles.Add(new ForeignTile(layer, cell, id));
    }
}
