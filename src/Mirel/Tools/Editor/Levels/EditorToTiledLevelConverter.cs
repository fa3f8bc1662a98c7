/*
 * Flattens the drawn board and its settings into the numbered layers and text properties of a
 * level file. GetConfig fixes the frame, takes over the opened file's tile numbers, converts the
 * drawn layers and then the foreign ones, and turns the settings into text. All layers share
 * _tiles and _numbers, so an id has the same number in each of them. Without an opened level there
 * are no margins, known numbers or foreign tiles to carry over.
 */
using System.Globalization;
using Match3;
using HatDrop = Match3.HatParams.Drop;

namespace LevelEditor;

/// <summary>Turns what was drawn into a level as the game reads it.</summary>
/// <param name="opened">The level of the game that was opened; what the editor can't draw comes from there.</param>
public sealed class EditorToTiledLevelConverter(Board board, LevelSettings settings, OpenedLevel? opened = null)
{
    /// <summary>
    /// Ids that are new to the file get their numbers in this order. It is also the order of layers
    /// in a new file, since LevelFileText sorts stably and only by names it is given.
    /// </summary>
    private static readonly Layer[] Order = [Layer.Middle, Layer.Front, Layer.Guides, Layer.Gravity, Layer.Walls, Layer.Board, Layer.Back, Layer.SludgerSpawn, Layer.Gates, Layer.Masks];

    /// <summary>
    /// Seeding 0 for the empty id keeps empty cells at 0 and gives NumberOf a highest key to start
    /// from.
    /// </summary>
    private readonly Dictionary<int, string> _tiles = new() { [0] = "" };
    private readonly Dictionary<string, int> _numbers = new() { [""] = 0 };

    /// <summary>
    /// OpenedLevel compares these names with those in the file: a tile whose layer name doesn't
    /// match becomes foreign instead of drawn.
    /// </summary>
    public static string GetLayerName(Layer layer) => layer switch
    {
        Layer.Middle => "items",
        Layer.Front => "front_items",
        Layer.Guides => "guides",
        Layer.Gravity => "gravity",
        Layer.Walls => "walls",
        Layer.Board => "board",
        Layer.Back => "back_items",
        Layer.SludgerSpawn => "sludger_spawn",
        Layer.Gates => "gates",
        Layer.Masks => "back_items_masks",
        _ => throw new ArgumentException("EditorToTiledLevelConverter: Can't get layer name!"),
    };

    /// <summary>
    /// Measured anew from the board at each call, so it throws InvalidDataException when the board
    /// has no cells or the shift is too far.
    /// </summary>
    public LevelFrame Frame => LevelFrame.Of(board, settings.Shift, opened?.Margins ?? default);

    /// <exception cref="InvalidDataException">There is nothing to convert.</exception>
    public JConfigTiledLevel GetConfig()
    {
        var frame = Frame;
        // Has to come before the layers, or ids that the file knows would get new numbers.
        foreach (var (number, name) in opened?.Tiles ?? [])
            Remember(name, number);
        var layers = Order.Select(layer => ConvertLayer(layer, frame)).ToList();
        layers.AddRange((opened?.ForeignLayers ?? []).Select(name => ConvertForeign(name, frame)));
        return new JConfigTiledLevel(frame.Size.x, frame.Size.y, [.. layers], ConvertSettings(), null, _tiles);
    }

    private LevelLayerToken ConvertLayer(Layer layer, LevelFrame frame)
    {
        string name = GetLayerName(layer);
        var data = new int[frame.Size.x * frame.Size.y];
        foreach (var cell in frame.BoardCells())
        {
            string id = board.Elements![cell.x, cell.y, M3EditorUtils.LayerToInt(layer)];
            // With a frame 5 wide and Place (1, 0), the cell at First + (2, 3) lies at (3, 3), so
            // its index is 3 + 5 * 3 = 18.
            data[frame.IndexOf(cell)] = NumberOf(id);
        }
        // Comes after the drawn tiles, because foreign ones only fill cells that are still 0.
        AddForeign(name, frame, data);
        return new LevelLayerToken(name, data);
    }

    private LevelLayerToken ConvertForeign(string name, LevelFrame frame)
    {
        var data = new int[frame.Size.x * frame.Size.y];
        AddForeign(name, frame, data);
        return new LevelLayerToken(name, data);
    }

    /// <summary>They stay where nothing was drawn over them.</summary>
    private void AddForeign(string layer, LevelFrame frame, int[] data)
    {
        foreach (var tile in opened?.ForeignTiles ?? [])
        {
            // A tile outside the frame gets −1 and is left out, as happens when the cells around
            // it were erased.
            if (tile.Layer == layer && frame.IndexOf(tile.Cell) is >= 0 and var index && data[index] == 0)
                data[index] = NumberOf(tile.Id);
        }
    }

    private int NumberOf(string id)
    {
        // Numbers in a file may have gaps, so the count won't do: after 0, 3 and 9 comes 10.
        if (!_numbers.TryGetValue(id, out int number))
            Remember(id, number = _tiles.Keys.Max() + 1);
        return number;
    }

    private void Remember(string id, int number)
    {
        // When a file gives one id two numbers, both stay readable in _tiles, but the first is the
        // one written.
        _tiles[number] = id;
        _numbers.TryAdd(id, number);
    }

    private LevelPropertiesToken ConvertSettings()
    {
        // Only gates on the board count. With key weights 3, 5, 2 and gates of colour 2 alone, the
        // text is "0,5,0"; gates numbered 2, 1, 2 with locks 4 and 6 give "1:4,2:6".
        var gates = GetGates();
        return new LevelPropertiesToken(
            settings.MovesCount,
            settings.MaxBooksOnBoard,
            settings.CoinsWeight,
            settings.CoinsMoreThenTarget,
            settings.CoinsSpawnLives,
            Join(Enum.GetValues<GemColor>().Select(color => settings.GemsSpawnSettings[color].IsActive ? 1 : 0)),
            Join(Enum.GetValues<GemColor>().Select(color => settings.GemsSpawnSettings[color].Weight)),
            Join(settings.LanternLives),
            Describe(settings.Target1),
            Describe(settings.Target2),
            string.Join(',', SettingsReader.Boosters.Where(start => settings.BoostersPriority[(int)start.Booster]).Select(static start => start.Name)),
            "",
            "",
            DescribeHat(0),
            DescribeHat(1),
            DescribeHat(2),
            DescribeHat(3),
            gates.Count == 0 ? "" : Join(settings.GateKeysWeight.Select((weight, i) => gates.Exists(gate => gate.Color == i + 1) ? weight : 0)),
            string.Join(',', gates.Select(static gate => gate.Index).Distinct().Order().Select(index => $"{index}:{settings.GatesLocks[index - 1]}")));
    }

    /// <summary>All their cells.</summary>
    private List<GateData> GetGates() =>
        [.. Frame.BoardCells().Select(cell => GateData.ParseToGateData(board.GetElement(new ElementPointer(cell, Layer.Gates)), cell)).OfType<GateData>()];

    /// <summary>
    /// The mirror of SettingsReader.ReadHat: position i holds the drop numbered i + 1. Weights
    /// below 1 are left out, so a hat without drops becomes empty text.
    /// </summary>
    private string DescribeHat(int hat) => string.Join(',', settings.HatSpawnSettings[hat]
        .Select(static (weight, i) => (Weight: weight, Drop: (HatDrop)(i + 1)))
        .Where(static drop => drop.Weight >= 1)
        .Select(static drop => $"{drop.Drop}:{drop.Weight}"));

    private static string Describe(LevelTarget target)
    {
        // A VESSEL target with count 12 and colour 0 becomes "lantern,12,0"; SettingsReader turns
        // the name back.
        string kind = target.Target == Target.VESSEL ? SettingsReader.LanternTarget : target.Target.ToString().ToLowerInvariant();
        return $"{kind},{target.Count},{target.ColorId}";
    }

    private static string Join(IEnumerable<int> numbers) => string.Join(',', numbers.Select(static number => number.ToString(CultureInfo.InvariantCulture)));
}
