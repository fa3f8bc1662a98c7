using System.Text;
using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Elements;
using Match3.Infrastructure;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Common;

/// <summary>
/// A short game in a text file: what it is about, its board, its moves, and the board after each of them. People write the
/// head and the lines that begin with ">"; the game itself writes the rest.
/// </summary>
public sealed class GoldenGame : IDisposable
{
    private const string MoveMark = "> ";

    /// <summary>Two minutes for one turn mean that the board never comes to rest.</summary>
    private const int LongestTurn = 2 * 60 * 60;

    private readonly BoardSample _sample;

    /// <summary>The player's moves come from a record.</summary>
    private readonly bool _isReplay;

    private GoldenGame(IEnumerable<string> head, GameRecordData? record = null)
    {
        _isReplay = record is not null;
        var rows = new List<(string Board, string Items)>();
        var marks = new List<string>();
        var properties = new JObject { ["target_1"] = "gem,99,1" };
        int seed = 1;
        foreach (string line in head.Skip(1))
        {
            switch (line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                case []:
                    break;
                case ["seed", var number]:
                    seed = int.Parse(number);
                    break;
                case [_, _, _]:
                    marks.Add(line);
                    break;
                case [var board, var items] when board.Length == items.Length && !board.Contains('_'):
                    rows.Add((board, items));
                    break;
                case [var name, var value]:
                    properties[name] = value;
                    break;
                default:
                    throw new InvalidDataException($"This line means nothing: {line}");
            }
        }
        _sample = new BoardSample(
            string.Join('/', rows.Select(static row => row.Board)), string.Join('/', rows.Select(static row => row.Items)), string.Join(';', marks), seed,
            level => JsonConvert.PopulateObject(properties.ToString(), level.Properties), record is null ? null : new LevelRunParams { GameRecord = record });
    }

    public static IEnumerable<string> Files => Directory.GetFiles(SourceTree.Path("tests/Match3.Tests/Games"), "*.txt").Order(StringComparer.Ordinal);

    private Contexts Contexts => _sample.Contexts;

    /// <summary>Plays the moves of a file, and gives the file as this game would write it.</summary>
    public static string Replay(string text) => Replay(text, null, out _);

    /// <param name="record">Where the moves of the player come from, in place of the file; what else happens is told by the file.</param>
    /// <param name="made">The record of this game.</param>
    public static string Replay(string text, GameRecordData? record, out GameRecordData made)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries);
        string[] head = [.. lines.TakeWhile(static line => !line.StartsWith(MoveMark, StringComparison.Ordinal))];
        var played = new StringBuilder(string.Join('\n', head).TrimEnd());
        using var game = new GoldenGame(head, record);
        foreach (string move in lines.Where(static line => line.StartsWith(MoveMark, StringComparison.Ordinal)))
            played.Append($"\n\n{move}\n").Append(game.Play(move[MoveMark.Length..]));
        made = GameRecordHandler.GetCurrentData();
        return played.Append('\n').ToString().ReplaceLineEndings("\n");
    }

    public void Dispose() => _sample.Dispose();

    /// <summary>Several things can be done at once: "lay 2,2 bomb; use 2,2". One that ends in "+10" leaves the board only ten ticks before the next.</summary>
    private string Play(string moves)
    {
        long start = _sample.Tick, end = start;
        foreach (string[] move in moves.Split(';', StringSplitOptions.TrimEntries).Select(static move => move.Split(' ')))
        {
            Begin(move);
            end = move[^1][0] == '+' ? _sample.Play(int.Parse(move[^1])).Tick : 0;
        }
        if (end == 0)
            end = WaitForRest();
        return $"{end - start} ticks, {Describe()}\n{BoardPrinter.PrintLayers(Contexts)}";
    }

    private void Begin(string[] move)
    {
        var cell = move.Length > 1 && move[1].Split(',') is [var x, var y] ? new IntVector2(int.Parse(x), int.Parse(y)) : default;
        var (state, input) = (Contexts.state, Contexts.input);
        if (_isReplay && move[0] is ("start" or "swap" or "tap" or "use" or "wand" or "get" or "buy"))
        {
            // As many ticks pass as below.
            if (move[0] is "use" or "wand" || (move[0] == "start" && !state.isGameplayStarted))
                _sample.Play(1);
            return;
        }
        switch (move[0])
        {
            case "start":
                _sample.Open();
                break;
            case "swap":
                input.CreateDrag(cell, move[2] switch { "left" => Direction4.Left, "right" => Direction4.Right, "up" => Direction4.Up, _ => Direction4.Down });
                break;
            case "tap":
                input.CreateClick(cell);
                break;
            case "use": // a booster
                input.CreateClick(cell);
                _sample.Play(1);
                input.CreateClick(cell);
                break;
            case "wand":
                state.isWandSelected = true;
                input.CreateClick(cell);
                _sample.Play(1);
                state.isWandSelected = false;
                break;
            case "lay":
                var item = Contexts.items.GetItemIn(cell) ?? throw new InvalidDataException($"Nothing lies in {move[1]} that could become a {move[2]}.");
                Contexts.items.RebornToBooster(item, Enum.Parse<BoosterType>(move[2], ignoreCase: true));
                _sample.Play(3);
                break;
            case "get":
                state.PrepareInGameBooster(Enum.Parse<BoosterType>(move[1], ignoreCase: true), allowBoosterSpawnPoints: true);
                break;
            case "buy": // moves
                Contexts.AddMoves(int.Parse(move[1]), _sample.Tick + 1);
                break;
            case "wait":
                break;
            default:
                throw new InvalidDataException($"There is no move '{move[0]}'.");
        }
    }

    /// <returns>The tick in which the board came to rest. The search for the next move may go on for a while.</returns>
    private long WaitForRest()
    {
        long start = _sample.Tick, end = start;
        for (int calm = 0; calm < 3; calm++)
        {
            _sample.Play(1);
            if (!Contexts.IsBoardCalmed())
                end = _sample.Tick;
            if (!IsAtRest())
                calm = -1;
            if (_sample.Tick - start > LongestTurn)
                throw new InvalidOperationException($"The board never comes to rest: {Describe()}\n{BoardPrinter.PrintLayers(Contexts)}");
        }
        return end;
    }

    private bool IsAtRest() => Contexts.IsBoardCalmed() && (Contexts.state.isGameComplete
        || Contexts.state is { hasCalmObservers: false, hasBonusTime: false, moveAvailability.State: MoveCheckState.Found or MoveCheckState.Disabled or MoveCheckState.DeadEnd });

    private string Describe()
    {
        var state = Contexts.state;
        var parts = new List<string> { $"{state.moves.Count} moves left" };
        foreach (var target in state.GetTargetsSortedByPriority())
            parts.Add($"{(target.hasColor ? $"{target.color.Value}" : TargetKinds.NameOf(target.target.Type))} {target.counter.Value}/{target.target.TargetAmount}");
        if (state.collectedCoins.Count > 0)
            parts.Add($"{state.collectedCoins.Count} coins");
        if (state.hasBonusTime)
            parts.Add($"bonus time: {state.bonusTime.Phase}");
        if (state.isGameComplete)
            parts.Add(state.isTargetsReached ? "won" : "lost");
        parts.AddRange(Contexts.input.blocked.Blockers.Order().Select(static blocker => $"closed by {blocker}"));
        parts.AddRange(_sample.Errors.Select(static error => $"ERROR {error}"));
        _sample.Errors.Clear();
        return string.Join(", ", parts);
    }
}
