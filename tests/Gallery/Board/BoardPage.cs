using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Prints the order of the board's systems, and a level as a seed fills it: `board 3 5`. `board order` tells how that order comes about,
/// `board order FallSystem` only what has to run before and after this one.
/// </summary>
internal static class BoardPage
{
    public static void Show(string[] args)
    {
        using var game = new Engine.Game();
        if (args is ["order", ..])
        {
            ExplainOrder(args.ElementAtOrDefault(1));
            return;
        }
        if (args is not [var name, var seed] || !int.TryParse(seed, out int number))
        {
            Console.WriteLine("Which level, and which seed?");
            return;
        }
        using var run = new BoardRun(ReadLevel(name), new LevelRunParams { RandomSeed = number });
        run.Start();
        foreach (var (i, system) in run.Systems.Index())
            Console.WriteLine($"{i + 1,4} {system.GetType().Name}");
        Console.WriteLine();
        Console.Write(BoardPrinter.Print(run.Contexts));
    }

    private static LevelConfig ReadLevel(string name) =>
        new(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{name}.json")))!);

    private static void ExplainOrder(string? system)
    {
        var level = ReadLevel("1");
        using var run = new BoardRun(level);
        using var organizer = new SystemsOrganizer(run.Contexts, run.Logic, level, new LevelRunParams());
        if (system is null)
            organizer.SetLoggerAction(Console.WriteLine);
        organizer.AddGameSystems();
        organizer.AddBonusTimeSystems();
        organizer.AddRecordSystems();
        organizer.AddDevelopSystems();
        organizer.GetOrderedSystems();
        foreach (var type in organizer.GetRawTypes().Where(type => type.Name == system))
            Console.WriteLine(string.Join('\n', organizer.DependentTypesOf(type).Select(static other => other.Name)));
    }
}
