/*
 * Measures writing, loading and needlessly flushing a save that is filled like that of an advanced
 * player. It works in a temporary folder, where ChangeAll fills the entries and Save writes them,
 * 40 times to warm up and then 31 times on the clock. Loading and the unchanged flush come
 * afterwards, because both need the file that the writes leave behind. The folder goes at the end,
 * once the game and its services are disposed of.
 */
using Engine;
using Events;
using Kernova.Services;
using Kernova.Utils;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Quests;

namespace Benchmarks;

/// <summary>What a save costs a player who is far into the game, and what loading it does.</summary>
internal static class SavesBenchmark
{
    private const int WarmUp = 40;
    private const int QuestCount = 500;
    private const int LocationCount = 30;
    private const int ObjectsPerLocation = 60;

    public static void Run()
    {
        // Set before the game and the services start, so that they find the temporary folder from
        // the beginning.
        Storage.Root = Directory.CreateTempSubdirectory("saves-").FullName;
        using (var game = new Game())
        {
            var services = new ServiceCollection();
            services.AddSingleton<ILiveGame, Playing>();
            MirelSavesInstaller.InstallBindings(services);
            KernovaBindInstaller.InstallBindings(services);
            using var provider = services.BuildServiceProvider();
            provider.StartServices();
            SynchronousDateTime.Synchronize();
            var save = SaveFacade.Instance;
            save.CreateEmptySave();

            // Declared outside the loop because the measurement goes on counting: the warm-up uses
            // 0 to 39 and leaves 40, so the first timed save follows ChangeAll(41). Each save thus
            // has new values to write.
            int step = 0;
            for (; step < WarmUp; step++)
            {
                ChangeAll(step);
                Save();
            }
            // ChangeAll is the preparation and isn't timed; only Save is.
            Measure.Print("saves.write", Measure.Median(31, Save, () => ChangeAll(++step)), "ms");

            var file = new FileInfo(save.GetPaths.MainPath);
            Measure.Print("saves.size", file.Length / 1024.0, "KB");
            // Loading counts as done when the entries are read and each of the 30 locations has
            // been asked for.
            Measure.Print("saves.load", Measure.Median(31, () =>
            {
                if (!save.LoadSave())
                    throw new InvalidOperationException("There is no save.");
                save.LoadEntries();
                for (int i = 0; i < LocationCount; i++)
                    SaveFacade.Locations.Get($"location/{i}");
            }), "ms");

            // Nothing has changed: the file stays as it is.
            save.Flush();
            // FileInfo keeps what it read when the size was printed. Without a refresh here and
            // after the flushes, both times would be that old one and the comparison would prove
            // nothing.
            file.Refresh();
            var written = file.LastWriteTimeUtc;
            Measure.Print("saves.unchanged", Measure.Median(31, () => save.Flush()), "ms");
            file.Refresh();
            // Says whether the file was touched, not how often: 0 when its time is the same after
            // the 31 flushes, otherwise 1.
            Measure.Print("saves.unchanged_writes", file.LastWriteTimeUtc == written ? 0 : 1, "files");
        }
        Directory.Delete(Storage.Root, recursive: true);
    }

    private static void Save()
    {
        // A failed save would be a quick one, so it must not pass as a measurement.
        if (!SaveFacade.Instance.Save())
            throw new InvalidOperationException("The save failed.");
    }

    /// <summary>Something in every entry.</summary>
    private static void ChangeAll(int step)
    {
        for (int i = 0; i < QuestCount; i++)
        {
            // Twenty quests share a line, which makes 25 lines: quest 47 belongs to line2. With
            // three tasks each that is 1500 tasks.
            string quest = $"quests/line{i / 20}/quest_{i}";
            for (int task = 1; task <= 3; task++)
            {
                SaveFacade.Quests.SaveTask($"quest_lines/line{i / 20}", quest, task.ToString(), new TokenCachedTask
                {
                    Id = task,
                    Events = [new TokenActivationEvent { Event = "ObjectStateChanged", Item = $"objects/tree_{i}|repaired", Value = step % 5 }],
                });
            }
        }
        for (int location = 0; location < LocationCount; location++)
        {
            for (int i = 0; i < ObjectsPerLocation; i++)
            {
                // 30 locations with 60 objects each give 1800. The identifier contains both i and
                // the location, so it is unique and stays the same from step to step. Only the
                // state moves on: object 0 goes from state_0 to state_1, and after state_3 back to
                // state_0.
                SaveFacade.Locations.AddModifiedObject($"location/{location}", new TokenCachedObject
                {
                    Identifier = $"objects/obstacles/tree_{i % 9}@{i}_{location}",
                    Position = new(i, location),
                    Direction = new(1, 0),
                    IsExist = i % 3 == 0,
                    State = $"state_{(i + step) % 4}",
                });
            }
        }
        for (int i = 0; i < 200; i++)
            SaveFacade.Inventory.AddItem($"craft_items/item_{i}", new TokenInventoryItem(null, 1, ItemTypeEnum.GRIND));
        SaveFacade.Offers.SetObject("sale", new() { StartTime = step });
        SaveFacade.Stats.Increment("session_count", 1);
        SaveFacade.DailyQuests.DelayedQuest = $"quests/daily_{step}";
        SaveFacade.MiniEvents.SetChanged();
        SaveFacade.AbTests.SetObject(1, new() { TestId = 1, Name = "speed" });
        SaveFacade.Machines.SaveProgress("cauldron", step, "soup", -1);
        SaveFacade.Recipes.MarkRecipesShown([$"recipes/{step}"]);
        SaveFacade.DailyBonus.SetDayAndReadyTime("day", step);
        SaveFacade.Friends.SetChanged();
        SaveFacade.Tutorials.SetTutorialPassed("swap");
        SaveFacade.Match3.IncrementLevelCounter("mainline");
        SaveFacade.CachedM3Level.SetChanged();
        SaveFacade.LuckyWheel.SpinsCounter++;
        SaveFacade.Abilities.SetChanged();
        SaveFacade.CollectionScenes.SaveScene("gates", new());
        SaveFacade.Chests.SetLastFreeReceive("wood", step);
    }

    /// <summary>
    /// Gives the same answers at any time, so the saves don't depend on how far a real game has
    /// come.
    /// </summary>
    private sealed class Playing : ILiveGame
    {
        public bool IsReady => true;

        public bool HasStatistics => true;

        public string CurrentLocation => "location/0";
    }
}
