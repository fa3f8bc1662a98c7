using Engine;
using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Tests;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Lets the bot play levels a hundred times each, and tells how often it wins: `wins 11 12`, or all levels.</summary>
internal static class WinsPage
{
    private const int Seeds = 100;

    public static void Show(string[] names)
    {
        if (names.Length == 0)
            names = [.. AllLevels()];
        using var game = new Game();
        foreach (string name in names)
        {
            var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{name}.json")))!);
            var movesLeft = new List<int>();
            for (int seed = 0; seed < Seeds; seed++)
            {
                using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed, SkipBonusTime = true });
                if (bot.Play().IsWon)
                    movesLeft.Add(level.Moves - bot.MovesMade);
            }
            Console.WriteLine($"level {name}: {movesLeft.Count} of {Seeds} won, with {movesLeft.DefaultIfEmpty().Average():0.0} moves left");
        }
    }

    private static IEnumerable<string> AllLevels() => Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json")
        .Select(Path.GetFileNameWithoutExtension).OfType<string>().OrderBy(int.Parse);
}
