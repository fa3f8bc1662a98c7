using System.Diagnostics;
using Match3;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Lets an impatient player loose on all levels, and tells which games went wrong: `haste 3000`. With `haste 3000 mixed`
/// on mixtures of everything that a level can hold.
/// </summary>
internal static class HastePage
{
    public static void Show(string[] arguments)
    {
        int games = arguments is [var count, ..] ? int.Parse(count) : 1000, faults = 0;
        using var game = new Game();
        var levels = arguments is [_, "mixed"] ? [] : ReadLevels();
        long start = Stopwatch.GetTimestamp();
        for (int seed = 0; seed < games; seed++)
        {
            var (name, level) = levels.Count > 0 ? levels[seed % levels.Count] : ("mixed", MixedLevel.Make(seed));
            if (RandomGame.Play(level, seed) is not { } fault)
                continue;
            faults++;
            Console.WriteLine($"Level {name}, seed {seed}: {fault}\n");
        }
        Console.WriteLine($"{faults} of {games} games went wrong, in {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s");
    }

    private static List<(string Name, LevelConfig Level)> ReadLevels() =>
    [
        .. Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json").Order(StringComparer.Ordinal)
            .Select(static file => (Path.GetFileNameWithoutExtension(file), new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!))),
    ];
}
