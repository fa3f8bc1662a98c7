using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Prints the order of the board's systems, and a level as a seed fills it.</summary>
internal static class BoardPage
{
    public static void Show(string[] args)
    {
        if (args is not [var name, var seed] || !int.TryParse(seed, out int number))
        {
            Console.WriteLine("Which level, and which seed?");
            return;
        }
        using var game = new Engine.Game();
        var file = SourceTree.Path($"content/configs/match3/levels/{name}.json");
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!);
        using var run = new BoardRun(level, new LevelRunParams { RandomSeed = number });
        run.Start();
        foreach (var (i, system) in run.Systems.Index())
            Console.WriteLine($"{i + 1,4} {system.GetType().Name}");
        Console.WriteLine();
        Console.Write(BoardPrinter.Print(run.Contexts));
    }
}
