using System.Diagnostics;
using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Plays a recorded game again and compares the new record with the old one: `replay FILE`. Records lie in the folder
/// m3replays of the game's data. `replay 12 FILE` lets a bot play level 12 first and keeps its record.
/// </summary>
internal static class ReplayPage
{
    public static void Show(string[] arguments)
    {
        using var game = new Game();
        if (arguments is not [.. var level, var file] || level.Length > 1)
        {
            Console.WriteLine("replay [LEVEL] FILE");
            return;
        }
        if (level is [var name])
            File.WriteAllText(file, JsonConvert.SerializeObject(ReplayedGame.PlayByBot(Read(name), name, seed: 1).Record));

        var record = JsonConvert.DeserializeObject<GameRecordData>(File.ReadAllText(file)) ?? throw new InvalidDataException($"{file} is no record.");
        long start = Stopwatch.GetTimestamp();
        var replayed = ReplayedGame.Play(Read(record.LevelName), record);
        var time = Stopwatch.GetElapsedTime(start);
        Console.WriteLine(replayed.Board);
        Console.WriteLine($"Level {record.LevelName}, {replayed.Ticks} ticks in {time.TotalMilliseconds:0} ms");
        // Only a game that somebody watches keeps what its board drew.
        record.SpiedRandom = null;
        var (before, after) = (record.WriteForReport(), replayed.Record.WriteForReport());
        Console.WriteLine(before == after ? "The new record equals the old one." : $"The records differ:\n{before}\n{after}");
    }

    private static LevelConfig Read(string level) =>
        new(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{level}.json")))!);
}
