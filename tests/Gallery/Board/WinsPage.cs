using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Lets the bot play levels a hundred times each, and tells how often it wins: `wins 11 12`, or all levels.</summary>
internal static class WinsPage
{
    private const int Seeds = 100;

    private static readonly int[] FairShares = [20, 40, 50, 70, 80, 90];

    public static void Show(string[] names)
    {
        if (names.Length == 0)
            names = [.. NumberedLevels.All.Select(static number => $"{number}")];
        using var game = new Game();
        foreach (string name in names)
        {
            var level = new LevelConfig(
                JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{name}.json")))!);
            var moves = new List<int>();
            for (int seed = 0; seed < Seeds; seed++)
            {
                using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed, SkipBonusTime = true });
                if (bot.Play().IsWon)
                    moves.Add(bot.MovesMade);
            }
            moves.Sort();
            Console.WriteLine(
                $"level {name}: {moves.Count} of {Seeds} won, with {level.Moves - moves.DefaultIfEmpty().Average():0.0} of {level.Moves} moves left"
                + string.Concat(FairShares.Where(share => share <= moves.Count).Select(share => $"; {moves[share - 1]} moves would win {share}")));
        }
    }
}
