using System.Diagnostics;
using System.Globalization;
using Engine;
using Kernova.Saves;
using Kernova.Services;
using Kernova.Utils;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Quests;

namespace Gallery;

/// <summary>
/// Kills a game that saves all the time, at random moments, and looks what the next one finds:
/// <c>dotnet run --project tests/Gallery -- saves 1000</c>
/// </summary>
public static class SavesPage
{
    private const string Player = "player";

    public static void Show(string[] args)
    {
        if (args is [Player, var folder])
        {
            Play(folder);
            return;
        }
        int kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 100;
        var clock = Stopwatch.StartNew();
        var result = Run(kills, Environment.ProcessorCount / 2);
        Console.WriteLine($"{kills} kills in {clock.Elapsed.TotalSeconds:0} s, {result.Saves} finished saves, {result.Interrupted} interrupted ones.");
        Console.WriteLine(result.Faults.Count == 0 ? "Every start found the last finished save or a later one." : string.Join('\n', result.Faults));
    }

    /// <param name="games">How many games, each with a save of its own, play and die side by side.</param>
    /// <returns>The saves that were finished, those that a kill interrupted while their file was written, and what went wrong.</returns>
    public static (int Saves, int Interrupted, List<string> Faults) Run(int kills, int games)
    {
        int left = kills;
        int saves = 0;
        int interrupted = 0;
        var faults = new List<string>();
        Parallel.For(0, games, new ParallelOptions { MaxDegreeOfParallelism = games }, _ =>
        {
            string folder = Directory.CreateTempSubdirectory("killed-").FullName;
            int finished = 0;
            while (Interlocked.Decrement(ref left) >= 0)
            {
                string? fault = PlayAndKill(folder, ref finished);
                if (File.Exists(Path.Combine(folder, "data", FileSavePaths.SAVE_FILENAME_TMP)))
                    Interlocked.Increment(ref interrupted);
                if (fault is null)
                    continue;
                lock (faults)
                    faults.Add(fault);
            }
            Interlocked.Add(ref saves, finished);
            Directory.Delete(folder, recursive: true);
        });
        return (saves, interrupted, faults);
    }

    /// <param name="finished">Number of the last save that the game has reported as finished.</param>
    private static string? PlayAndKill(string folder, ref int finished)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(SavesPage).Assembly.Location, "saves", Player, folder]) { RedirectStandardOutput = true };
        start.Environment["DOTNET_TieredPGO"] = "0";
        using var game = Process.Start(start)!;
        var lines = new List<string>();
        // Some die while they start, and with it while they put an interrupted save in order.
        if (Random.Shared.Next(5) == 0)
        {
            Thread.Sleep(Random.Shared.Next(300));
        }
        else
        {
            for (int saves = Random.Shared.Next(1, 20); saves >= 0 && game.StandardOutput.ReadLine() is { } line; saves--)
                lines.Add(line);
            Thread.Sleep(Random.Shared.Next(5));
            Thread.SpinWait(Random.Shared.Next(20_000));
        }
        game.Kill();
        lines.AddRange(game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries));
        game.WaitForExit();

        string? found = lines.FirstOrDefault();
        string? fault = found is null || (int.TryParse(found, out int loaded) && loaded >= finished)
            ? null
            : $"After save {finished} the next start found: {found}";
        if (int.TryParse(lines.LastOrDefault(), out int last))
            finished = last;
        return fault;
    }

    /// <summary>Says which save it has found, then makes progress and says which saves are finished, until it is killed.</summary>
    private static void Play(string folder)
    {
        Storage.Root = folder;
        using var game = new Game();
        var services = new ServiceCollection();
        MirelSavesInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        using var provider = services.BuildServiceProvider();
        provider.StartServices();
        SynchronousDateTime.Synchronize();

        var save = SaveFacade.Instance;
        if (save.LoadSave())
            save.LoadEntries();
        else
            save.CreateEmptySave();
        int step = SaveFacade.UserInfo.Coins.Count;
        Console.WriteLine(Check(step) ?? step.ToString(CultureInfo.InvariantCulture));
        while (true)
        {
            MakeProgress(++step);
            if (save.Save())
                Console.WriteLine(step);
        }
    }

    private static void MakeProgress(int step)
    {
        SaveFacade.UserInfo.Coins.Grind++;
        SaveFacade.Inventory.AddItem("resources/energy", new TokenInventoryItem("resources/energy", 1, ItemTypeEnum.GRIND));
        SaveFacade.Quests.SaveTask("quest_lines/main", $"quests/{step % 100}", "1", new TokenCachedTask { Id = step });
        foreach (string location in Locations(step))
        {
            var record = SaveFacade.Locations.GetOrCreateLocation(location);
            record.VarsMap["step"] = step;
            SaveFacade.Locations.AddModifiedObject(location, new TokenCachedObject { Identifier = $"objects/barrel@{step % 50}_1", State = $"state{step}" });
        }
    }

    /// <returns>What does not fit together.</returns>
    private static string? Check(int step)
    {
        if (step == 0)
            return SaveFacade.Quests.QuestLines.Count == 0 ? null : "coins are gone";
        if (SaveFacade.Inventory.CountItem("resources/energy") != step)
            return $"coins of save {step}, energy of {SaveFacade.Inventory.CountItem("resources/energy")}";
        if (SaveFacade.Quests.GetTask("quest_lines/main", $"quests/{step % 100}", "1")?.Id != step)
            return $"coins of save {step}, quests of another";
        return Locations(step).All(location => SaveFacade.Locations.Get(location)?.VarsMap["step"] == step) ? null : $"coins of save {step}, locations of another";
    }

    private static string[] Locations(int step) => ["location/forest", $"location/{step % 7}"];
}
