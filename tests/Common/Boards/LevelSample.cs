using Match3;
using Match3.Infrastructure;

namespace Common;

/// <summary>A sound little level; each test changes what it is about.</summary>
public sealed class LevelSample
{
    private readonly int _width;
    private readonly int _height;
    private readonly Dictionary<int, string> _names = new() { [0] = "" };
    private readonly List<LevelLayerToken> _layers = [];

    public LevelSample(int width = 3, int height = 2)
    {
        (_width, _height) = (width, height);
        Layer("board", string.Join(' ', Enumerable.Range(0, width * height).Select(cell => cell < width ? "board_spawn" : "board")));
        Layer("items", string.Join(' ', Enumerable.Repeat("gem_random", width * height)));
    }

    public LevelPropertiesToken Properties { get; } = new()
    {
        MovesCount = 20,
        Gems = "1,1,1,1,0,0",
        GemsWeight = "20,20,20,20,0,0",
        Target1 = "gem,12,1",
        Target2 = "",
    };

    public JConfigTiledLevel Record => new(_width, _height, [.. _layers], Properties, null, _names);

    /// <summary>Names of tiles, cell by cell; "." is none. Replaces the layer of that name.</summary>
    public LevelSample Layer(string name, string tiles)
    {
        _layers.RemoveAll(layer => layer.Name == name);
        _layers.Add(new LevelLayerToken(name, [.. tiles.Split(' ').Select(Number)]));
        return this;
    }

    /// <summary>Parses the level and gives what was logged meanwhile.</summary>
    public LevelConfig Parse(out List<string> errors)
    {
        var heard = errors = [];
        void Hear(LogEntry entry) => heard.Add(entry.Text);
        EngineLog.Written += Hear;
        try
        {
            return new LevelConfig(Record);
        }
        finally
        {
            EngineLog.Written -= Hear;
        }
    }

    private int Number(string tile)
    {
        if (tile == ".")
            return 0;
        if (!_names.ContainsValue(tile))
            _names.Add(_names.Count, tile);
        return _names.First(name => name.Value == tile).Key;
    }
}
