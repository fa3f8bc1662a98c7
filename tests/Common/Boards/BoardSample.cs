using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Common;

/// <summary>A board in a game of its own, drawn as text: rows between slashes, a sign for each cell.</summary>
public sealed class BoardSample : IDisposable
{
    private readonly Game _game = new();
    private readonly BoardRun _run;

    /// <param name="board">v spawner, # hole, : pass-through, 1 to 3 portal entries, a to c their exits, others cells.</param>
    /// <param name="items">Gems by the first letter of their colour, ? a random one, k a random gate key, boosters as <see cref="BoardPrinter"/> draws them, others nothing.</param>
    /// <param name="marks">What else the level holds: "layer x,y tile; ...".</param>
    public BoardSample(string board, string items = "", string marks = "", int seed = 1, Action<LevelSample>? change = null, LevelRunParams? runParams = null)
    {
        int width = board.IndexOf('/') is var end and > 0 ? end : board.Length;
        board = board.Replace("/", "");
        items = items.Replace("/", "").PadRight(board.Length);
        var layers = new Dictionary<string, string[]>
        {
            ["board"] = [.. board.Select(sign => sign switch
            {
                'v' => "board_spawn",
                '#' => ".",
                ':' => "board_pass_through",
                >= '1' and <= '3' => $"portal_in_{sign}",
                >= 'a' and <= 'c' => $"portal_out_{sign - 'a' + 1}",
                _ => "board",
            })],
            ["items"] = [.. items.Select(sign => sign switch
            {
                '?' => "gem_random",
                'k' => "gate_key_0",
                '@' => "special_bomb",
                '%' => "special_frog",
                '-' => "special_bottle_h",
                '|' => "special_bottle_v",
                '*' => "special_rainbow",
                _ => Enum.GetNames<ElementColor>().FirstOrDefault(name => name[0] == sign) is { } color ? $"gem_{color.ToLowerInvariant()}" : ".",
            })],
        };
        foreach (var mark in marks.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = mark.Split(' ', ',');
            if (!layers.TryGetValue(words[0], out var layer))
                layers[words[0]] = layer = [.. Enumerable.Repeat(".", board.Length)];
            layer[int.Parse(words[1]) + int.Parse(words[2]) * width] = words[3];
        }
        var level = new LevelSample(width, board.Length / width);
        foreach (var (name, tiles) in layers)
            level.Layer(name, string.Join(' ', tiles));
        change?.Invoke(level);

        EngineLog.Written += Hear;
        Moves = level.Properties.MovesCount;
        _run = new BoardRun(new LevelConfig(level.Record), runParams ?? new LevelRunParams { RandomSeed = seed });
        _run.Start();
    }

    /// <summary>All errors since the level was read.</summary>
    public List<string> Errors { get; } = [];

    public Contexts Contexts => _run.Contexts;

    public FallingModel Falling => _run.Logic.Falling;

    /// <summary>How many the level gives.</summary>
    public int Moves { get; }

    public long Tick => Contexts.state.tick.Current;

    /// <summary>Gems that nothing has happened to yet, since no tick has passed.</summary>
    public BoardSample AddGems(string items)
    {
        foreach (var (y, row) in items.Split('/').Index())
        {
            foreach (var (x, sign) in row.Index())
            {
                if (Enum.GetValues<ElementColor>().FirstOrDefault(color => color.ToString()[0] == sign) is var color and not 0)
                    Contexts.items.CreateGem(new(x, y), color);
            }
        }
        return this;
    }

    /// <summary>Lets ticks pass; without a number until the board is at rest.</summary>
    public BoardSample Play(int ticks = 0)
    {
        if (ticks == 0)
        {
            for (_run.Tick(); !Contexts.IsBoardCalmed(); _run.Tick())
            {
                if (Tick >= 10_000)
                    throw new InvalidOperationException($"The board never comes to rest: {this}");
            }
        }
        for (int i = 0; i < ticks; i++)
            _run.Tick();
        return this;
    }

    /// <summary>Lets the player begin.</summary>
    public BoardSample Open()
    {
        if (!Contexts.state.isGameplayStarted)
        {
            Contexts.state.isGameplayStarted = true;
            _run.Tick();
        }
        return this;
    }

    /// <summary>Opens the board and swaps two items as a player would.</summary>
    public BoardSample Drag(int x, int y, Direction4 direction)
    {
        Open().Contexts.input.CreateDrag(new(x, y), direction);
        return this;
    }

    public ItemsEntity ItemAt(int x, int y) => Contexts.items.GetItemIn(new(x, y))!;

    public override string ToString() => Draw(BoardPrinter.Print(Contexts).Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries));

    /// <summary>Gems by the first letter of their colour, other items by theirs in <see cref="BoardPrinter"/>, empty cells as dots.</summary>
    public string Items => Draw(BoardPrinter.Print(Contexts).Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)
        .Select(row => string.Concat(row.PadRight(Contexts.board.board.Width * 3).Chunk(3).Select(static cell => cell[0]))));

    /// <summary>A sign for each cell.</summary>
    public string Draw(Func<IntVector2, char> sign) => Draw(Enumerable.Range(0, Contexts.board.board.Height)
        .Select(y => string.Concat(Enumerable.Range(0, Contexts.board.board.Width).Select(x => sign(new(x, y))))));

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _run.Dispose();
        _game.Dispose();
    }

    private static string Draw(IEnumerable<string> rows) => string.Join('/', rows);

    private void Hear(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            Errors.Add(entry.Text);
    }
}
