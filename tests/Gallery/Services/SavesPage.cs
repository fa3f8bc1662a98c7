/*
 * Tests that a save survives damaged bytes and sudden death. Damage builds a save with its older
 * copies, flips bits in the main file, loads it, and lets Compare judge what was found. Run kills
 * child processes of this program that save without pause, and PlayAndKill checks that each start
 * finds at least the last save reported as finished. Both rest on one step number, which
 * MakeProgress writes into coins, inventory, quests and locations, so that Check notices parts of
 * different saves. Storage.Root is global to the process, so starting a game redirects it.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using Kernova.BugTracking;
using Kernova.Logger;
using Kernova.Saves;
using Kernova.Services;
using Kernova.Utils;
using Kernova.Utils.Compress;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Quests;

namespace Gallery;

/// <summary>
/// Damages each byte of a save, then kills a game that saves all the time, at random moments, and looks what the next one
/// finds: <c>dotnet run --project tests/Gallery -- saves 1000</c>
/// </summary>
public static class SavesPage
{
    private const string Player = "player";

    public static void Show(string[] args)
    {
        // The command line of the child that PlayAndKill starts; Play doesn't return, it ends by
        // the kill.
        if (args is [Player, var folder])
        {
            Play(folder);
            return;
        }
        // A second run starts from a save that already exists, so other older copies can lie
        // beside the main file than after one.
        foreach (int runs in (int[])[1, 2])
        {
            var lost = Damage(runs);
            Console.WriteLine(lost.Count == 0
                ? $"After {runs} run{(runs == 1 ? "" : "s")}: whichever byte of the save is damaged, all is there that any copy still had."
                : string.Join('\n', lost));
        }
        int kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 100;
        var clock = Stopwatch.StartNew();
        var result = Run(kills, Environment.ProcessorCount / 2);
        Console.WriteLine($"{kills} kills in {clock.Elapsed.TotalSeconds:0} s, {result.Saves} finished saves, {result.Interrupted} interrupted ones.");
        Console.WriteLine(result.Faults.Count == 0 ? "Every start found the last finished save or a later one." : string.Join('\n', result.Faults));
    }

    /// <summary>Damages one byte of a save after another, each in a few ways.</summary>
    /// <param name="runs">So many the player had before.</param>
    /// <param name="step">From one damaged byte to the next.</param>
    /// <returns>What was lost though a copy had it.</returns>
    public static List<string> Damage(int runs, int step = 1)
    {
        // Starting a game below moves the root to the temporary folder; the caller gets its own
        // back at the end.
        string root = Storage.Root;
        string folder = Directory.CreateTempSubdirectory("damaged-").FullName;
        for (int run = 0; run < runs; run++)
            PlayAWhile(folder, saves: 3);
        var files = new FileSavePaths(Path.Combine(folder, "data"));
        // Newest first. The order carries over to the copies, where Compare takes the first as the
        // truth and the others as the fallback.
        string[] paths = [files.MainPath, files.FormerPath, files.BackUpPath];
        // A file may not exist yet after few saves, so only those that are there are kept.
        var sound = paths.Where(File.Exists).ToDictionary(static path => path, File.ReadAllBytes);
        var lost = new List<string>();
        var packer = new StreamPacker(new SaveSettings());
        var copies = sound.Values.Select(packer.Unpack).ToList();
        byte[] save = sound[files.MainPath];
        for (int position = 0; position < save.Length; position += step)
        {
            // Each value flips a single bit: 0x41 becomes 0x40, 0x61 or 0xC1. With three changes,
            // a save of 1000 bytes is loaded 3000 times at step 1, and 300 times at step 10.
            foreach (byte change in (byte[])[0x01, 0x20, 0x80])
            {
                // Loading may put files in order, so each trial starts from the sound ones again,
                // without a temporary file of the trial before.
                foreach (var (path, bytes) in sound)
                    File.WriteAllBytes(path, bytes);
                File.Delete(files.TmpPath);
                byte[] damaged = [.. save];
                damaged[position] ^= change;
                File.WriteAllBytes(files.MainPath, damaged);
                // A new storage for each trial, so that nothing is remembered from the last. If
                // nothing can be loaded, the empty result makes Compare report the first entry as
                // gone.
                var found = new FileStorage(files, packer, new ZipImplementation(), new Deaf(), new ReleaseLogger(new LoggerSettings(), [])).Load() ?? [];
                string? fault = Compare(found, copies, damaged);
                if (fault is not null)
                    lost.Add($"Byte {position} changed by {change} after {runs} runs: {fault}");
            }
        }
        Storage.Root = root;
        Directory.Delete(folder, recursive: true);
        return lost;
    }

    /// <param name="copies">Newest first.</param>
    private static string? Compare(Dictionary<string, byte[]> found, List<Dictionary<string, byte[]>> copies, byte[] damaged)
    {
        // Stops at the first fault, so one damaged byte gives one line at most. The entry
        // SaveContents.NAME is not compared.
        foreach (var (name, data) in copies[0].Where(static entry => entry.Key != SaveContents.NAME))
        {
            string? actual = found.TryGetValue(name, out byte[]? read) ? Text(read) : null;
            // Some bits of packed data mean nothing.
            if (actual == Text(data))
                continue;
            // If the packed bytes of the entry still stand in the damaged file as a whole, the
            // damage is elsewhere and the entry must have been read unchanged.
            bool isUntouched = damaged.AsSpan().IndexOf(data) >= 0;
            // An entry that was hit may fall back, but only to the newest older copy that has it.
            // If the copies say 6, 5 and 4, then 5 is right, and 4 or nothing is a fault. If no
            // older copy has it, it may be missing.
            if (isUntouched || actual != copies.Skip(1).Where(copy => copy.ContainsKey(name)).Select(copy => Text(copy[name])).FirstOrDefault())
                return name + (actual is null ? " is gone" : " is another one");
        }
        // All expected entries are fine by now; what remains is a name that the newest copy
        // doesn't have.
        return found.Keys.Except(copies[0].Keys).FirstOrDefault() is { } foreign ? $"{foreign} is new" : null;
    }

    /// <summary>
    /// Entries are compared unpacked, since different packed bytes can give the same text.
    /// </summary>
    private static string Text(byte[] data) => Encoding.UTF8.GetString(new ZipImplementation().DecompressBuffer(data)!);

    private sealed class Deaf : IBugTracker
    {
        /// <summary>
        /// The damage is intended here, so reports of it go nowhere.
        /// </summary>
        public void NotifyException(Exception exception, Type? classType, string message) { }

        public void NotifyError(BugData data) { }

        public void NotifyWarning(BugData data) { }

        public void NotifyInfo(BugData data) { }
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
            // The games share the number of kills: with 100 the decrement returns 99 down to 0,
            // and then negative numbers that end the loops.
            while (Interlocked.Decrement(ref left) >= 0)
            {
                string? fault = PlayAndKill(folder, ref finished);
                // A temporary file that is still there after the kill shows that it fell into the
                // writing of a save. The next start has to cope with it, so it is left.
                if (File.Exists(Path.Combine(folder, "data", FileSavePaths.SAVE_FILENAME_TMP)))
                    Interlocked.Increment(ref interrupted);
                if (fault is null)
                    continue;
                lock (faults)
                    faults.Add(fault);
            }
            // Steps are counted from 1 in a new folder, so the number of the last save is also how
            // many there were: games that end at 120 and 95 add 215.
            Interlocked.Add(ref saves, finished);
            Directory.Delete(folder, recursive: true);
        });
        return (saves, interrupted, faults);
    }

    /// <param name="finished">Number of the last save that the game has reported as finished.</param>
    private static string? PlayAndKill(string folder, ref int finished)
    {
        // Starts this same program in its player mode, on the folder that the earlier kills have
        // left.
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
            // Reads one line more than the number drawn, because the first tells what was loaded:
            // 3 means that line and three finished saves. A child that ends early makes ReadLine
            // return null.
            for (int saves = Random.Shared.Next(1, 20); saves >= 0 && game.StandardOutput.ReadLine() is { } line; saves--)
                lines.Add(line);
            // Moves the kill to a random point within the saves that follow.
            Thread.Sleep(Random.Shared.Next(5));
            Thread.SpinWait(Random.Shared.Next(20_000));
        }
        game.Kill();
        // Lines that the child wrote before it died are still in the pipe. They are saves reported
        // as finished, so the next start is measured against them too.
        lines.AddRange(game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries));
        game.WaitForExit();

        string? found = lines.FirstOrDefault();
        // A later save is fine, since the kill can fall between saving and reporting: after 12, a
        // start with 13 passes and one with 11 is a fault. Text that is no number comes from Check
        // and is a fault too. No line at all means the child died before it could tell.
        string? fault = found is null || (int.TryParse(found, out int loaded) && loaded >= finished)
            ? null
            : $"After save {finished} the next start found: {found}";
        // Without a number the old value stays, so a child that died early doesn't lower what the
        // next one must find.
        if (int.TryParse(lines.LastOrDefault(), out int last))
            finished = last;
        return fault;
    }

    private static void PlayAWhile(string folder, int saves)
    {
        using var provider = Start(folder, out var game);
        // Each step adds one coin, so the count of coins is the number of the last step.
        int step = SaveFacade.UserInfo.Coins.Count;
        for (int save = 0; save < saves; save++)
        {
            MakeProgress(++step);
            SaveFacade.Instance.Save();
        }
        // Start hands the game out, so it is disposed by hand, before the provider.
        game.Dispose();
    }

    /// <summary>Says which save it has found, then makes progress and says which saves are finished, until it is killed.</summary>
    private static void Play(string folder)
    {
        using var provider = Start(folder, out _);
        int step = SaveFacade.UserInfo.Coins.Count;
        // The first line is either the number found or what doesn't fit together; PlayAndKill
        // tells them apart by parsing.
        Console.WriteLine(Check(step) ?? step.ToString(CultureInfo.InvariantCulture));
        while (true)
        {
            MakeProgress(++step);
            // The number is told only after Save has succeeded, as the parent takes each line as a
            // promise that this step is on disk.
            if (SaveFacade.Instance.Save())
                Console.WriteLine(step);
        }
    }

    private static ServiceProvider Start(string folder, out Game game)
    {
        // Comes first, so that the game and the services look for their save in this folder.
        Storage.Root = folder;
        game = new Game();
        var services = new ServiceCollection();
        MirelSavesInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        SynchronousDateTime.Synchronize();
        // An empty folder has no save to load, so the player begins at step 0.
        if (SaveFacade.Instance.LoadSave())
            SaveFacade.Instance.LoadEntries();
        else
            SaveFacade.Instance.CreateEmptySave();
        return provider;
    }

    private static void MakeProgress(int step)
    {
        SaveFacade.UserInfo.Coins.Grind++;
        SaveFacade.Inventory.AddItem("resources/energy", new TokenInventoryItem("resources/energy", 1, ItemTypeEnum.GRIND));
        // The remainders let tasks, objects and locations be reused, so the save keeps changing
        // while the number of their names stays bounded. Step 205 writes the task "quests/5" with
        // the Id 205.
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
        // No coins is right for a new player only; quest lines without coins mean that a part of
        // the save was lost.
        if (step == 0)
            return SaveFacade.Quests.QuestLines.Count == 0 ? null : "coins are gone";
        if (SaveFacade.Inventory.CountItem("resources/energy") != step)
            return $"coins of save {step}, energy of {SaveFacade.Inventory.CountItem("resources/energy")}";
        if (SaveFacade.Quests.GetTask("quest_lines/main", $"quests/{step % 100}", "1")?.Id != step)
            return $"coins of save {step}, quests of another";
        // Only the locations that this step has written carry its number; the others keep that of
        // an earlier step.
        return Locations(step).All(location => SaveFacade.Locations.Get(location)?.VarsMap["step"] == step)
            ? null
            : $"coins of save {step}, locations of another";
    }

    /// <summary>
    /// The forest changes in each save, the seven others in turn: step 9 writes "location/2". A
    /// save thus mixes fresh records with older ones.
    /// </summary>
    private static string[] Locations(int step) => ["location/forest", $"location/{step % 7}"];
}
