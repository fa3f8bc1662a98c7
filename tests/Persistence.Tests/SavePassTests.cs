using Kernova.Commands;
using Kernova.Utils.Compress;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Economy;
using Mirel.Location;

namespace Persistence.Tests;

/// <summary>What a save takes along when something fails on the way, and when it runs.</summary>
public sealed class SavePassTests : IDisposable
{
    public void Dispose() => Directory.Delete(Storage.DataFolder, recursive: true);

    /// <summary>Entries are written in a fixed order: quests, recipes, inventory, …, locations.</summary>
    [Theory]
    [InlineData("nothing", true)]
    [InlineData("the compressor", false)]
    [InlineData("an entry", true)]
    [InlineData("a record too large", true)]
    public void A_failure_on_the_way_loses_no_change(string failure, bool firstSaveSucceeds)
    {
        var compressor = new Breaking();
        using (var run = new Run(services => services.AddSingleton<IBufferCompressor>(compressor)))
        {
            Assert.True(Run.Save.Save());
            SaveFacade.Quests.ChangeQuest("quest_lines/main", "quests/first", completed: true);
            SaveFacade.Inventory.AddItem("resources/energy", new TokenInventoryItem("resources/energy", 5, ItemTypeEnum.GRIND));
            SaveFacade.Locations.GetOrCreateLocation("forest").Music = "calm";
            switch (failure)
            {
                case "the compressor":
                    compressor.WorksFor = 2;
                    break;
                case "an entry":
                    SaveFacade.MiscInfo.LoadFrom(null!);
                    break;
                case "a record too large":
                    SaveFacade.Recipes.MarkRecipesShown([.. Enumerable.Range(0, 20_000).Select(static _ => Guid.NewGuid().ToString())]);
                    break;
            }
            Assert.Equal(firstSaveSucceeds, Run.Save.Save());
            Assert.Equal(failure == "nothing", run.Reports.Count == 0);
            compressor.WorksFor = int.MaxValue;
            if (!firstSaveSucceeds)
                Assert.True(Run.Save.Save());
        }
        using (new Run())
        {
            Assert.True(SaveFacade.Quests.GetQuest("quests/first")!.Completed);
            Assert.Equal(5, SaveFacade.Inventory.CountItem("resources/energy"));
            Assert.Equal("calm", SaveFacade.Locations.Get("forest")!.Music);
            Assert.Empty(SaveFacade.Recipes.GetShownRecipes());
        }
    }

    [Fact]
    public void A_scene_in_progress_is_saved_whole_or_not_at_all()
    {
        var confirmed = new List<int>();
        using (var run = new Run())
        {
            var behavior = run.Get<SaveBehavior>();
            SaveFacade.Locations.GetOrCreateLocation("forest").VarsMap["scene"] = 1;
            SaveFacade.UserInfo.Coins.Grind = 20;

            behavior.DisableFlush();
            SaveFacade.Locations.GetOrCreateLocation("forest").VarsMap["scene"] = 2;
            SaveFacade.UserInfo.Coins.Grind = 50;
            behavior.OnFlushEnabled(() => confirmed.Add(ReadCoins()));
            Assert.False(Run.Save.Save());
            Assert.Equal(2, SaveFacade.Locations.Get("forest")!.VarsMap["scene"]);
            Assert.Equal(20, ReadCoins());

            // The purchase is confirmed only once the coins are on the disk.
            Directory.CreateDirectory(Run.Save.GetPaths.TmpPath);
            behavior.EnableFlush();
            Assert.Empty(confirmed);
            Directory.Delete(Run.Save.GetPaths.TmpPath);
            Assert.True(Run.Save.Save());
            Assert.True(Run.Save.Save());
            Assert.Equal([50], confirmed);
        }
        using (new Run())
            Assert.Equal(2, SaveFacade.Locations.Get("forest")!.VarsMap["scene"]);
    }

    [Fact]
    public void Another_save_replaces_all_of_this_one()
    {
        byte[] other;
        using (new Run())
        {
            SaveFacade.UserInfo.Coins.Grind = 70;
            SaveFacade.Quests.ChangeQuest("quest_lines/main", "quests/other", completed: true);
            Run.Save.Save();
            other = Run.Save.GetPackedBytes()!;
        }
        Dispose();
        using var run = new Run();
        SaveFacade.Tutorials.SetTutorialPassed("swap");
        SaveFacade.Locations.GetOrCreateLocation("forest");
        run.Get<SaveBehavior>().DisableFlush();
        Run.Save.Save();
        run.Get<SaveBehavior>().EnableFlush();
        SaveFacade.Abilities.Prolong(Abilities.endless_lives, 5);

        Assert.False(Run.Save.Update([4, 1, 2, 3, 4]));
        Assert.True(SaveFacade.Tutorials.GetTutorialPassed("swap"));
        Assert.True(Run.Save.Update(other));
        Assert.Equal(70, SaveFacade.UserInfo.Coins.Count);
        Assert.True(SaveFacade.Quests.GetQuest("quests/other")!.Completed);
        Run.Save.Save();
        using (new Run())
        {
            Assert.False(SaveFacade.Tutorials.GetTutorialPassed("swap"));
            Assert.False(SaveFacade.Abilities.HasAbility(Abilities.endless_lives));
            Assert.Null(SaveFacade.Locations.Get("forest"));
        }
    }

    [Fact]
    public void Locations_stay_in_memory_only_as_long_as_needed()
    {
        using var run = new Run();
        run.CurrentLocation = "home";
        foreach (string location in new[] { "home", "forest", "lake" })
            SaveFacade.Locations.AddModifiedObject(location, new TokenCachedObject { Identifier = "objects/tree@1_2" });
        Run.Save.Save();
        Assert.Same(SaveFacade.Locations.Get("home"), SaveFacade.Locations.Get("home"));
        var forest = SaveFacade.Locations.Get("forest");
        Run.Save.Save();
        Assert.NotSame(forest, SaveFacade.Locations.Get("forest"));
        Assert.NotNull(SaveFacade.Locations.GetCachedObject("forest", "objects/tree@new@1_2", strong: false));
        Assert.Null(SaveFacade.Locations.GetCachedObject("forest", "objects/tree@new@1_2", strong: true));

        run.Get<SaveBehavior>().DisableFlush();
        SaveFacade.Locations.GetOrCreateLocation("cave");
        Run.Save.Save();
        SaveFacade.Locations.Delete("cave");
        run.Get<SaveBehavior>().EnableFlush();
        Run.Save.Save();
        Assert.False(Run.Save.ExistsEntry("locations/cave.sav"));

        SaveFacade.Locations.Delete("lake");
        Assert.False(SaveFacade.Locations.IsContains("lake"));
        Assert.True(Run.Save.ExistsEntry("locations/lake.sav"));
        Run.Save.Save();
        Assert.False(Run.Save.ExistsEntry("locations/lake.sav"));
    }

    [Fact]
    public void The_loop_saves_by_its_timer_what_has_changed()
    {
        using var run = new Run { IsReady = false };
        string file = Run.Save.GetPaths.MainPath;
        SaveLoop.Start();
        SaveLoop.SaveTo(SaveFlags.Disk);
        run.Pass(20_000);
        Assert.False(File.Exists(file));

        run.IsReady = true;
        SaveLoop.Start();
        run.Pass(9_000);
        Assert.False(File.Exists(file));
        run.Pass(1_000);
        Assert.True(File.Exists(file));

        // Time passes, and nothing else: the file stays as it is.
        var written = File.GetLastWriteTimeUtc(file);
        SynchronousDateTime.DebugTimeShift = 10;
        run.Pass(10_000);
        Assert.Equal(written, File.GetLastWriteTimeUtc(file));
        SaveFacade.DailyQuests.DailyScore = 3;
        run.Pass(10_000);
        Assert.NotEqual(written, File.GetLastWriteTimeUtc(file));
        SynchronousDateTime.DebugTimeShift = 0;

        SaveLoop.StopAndExit();
        File.Delete(file);
        SaveFacade.UserInfo.Coins.Grind++;
        run.Pass(20_000);
        Assert.False(File.Exists(file));
        SaveLoop.Start();
        run.Pass(1);
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void What_was_booked_told_or_chosen_is_saved_two_seconds_later_with_all_that_follows()
    {
        using var run = new Run();
        SaveLoop.Start();
        run.Pass(10_000);
        string file = Run.Save.GetPaths.MainPath;
        for (int round = 0; round < 2; round++)
        {
            File.Delete(file);
            Run.Save.KeepTogether(static () => SaveFacade.UserInfo.Coins.Grind++);
            run.Pass(1_500);
            Assert.False(File.Exists(file));
            Run.Save.KeepTogether(static () => SaveFacade.UserInfo.Coins.Grind++);
            run.Pass(500);
            Assert.True(File.Exists(file));
        }
        File.Delete(file);
        run.Get<SaveBehavior>().DisableFlush();
        SaveFacade.UserInfo.Coins.Grind++;
        run.Get<SaveBehavior>().EnableFlush();
        run.Pass(2_000);
        Assert.True(File.Exists(file));
        foreach (var choose in (Action[])[() => SaveFacade.MiscInfo.SaveSound(isOn: false), () => SaveFacade.UserInfo.UserName = "Mo"])
        {
            File.Delete(file);
            choose();
            run.Pass(2_000);
            Assert.True(File.Exists(file));
        }

        // Also in a level.
        SaveLoop.Stop();
        File.Delete(file);
        SaveFacade.MiscInfo.SaveSound(isOn: true);
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void Copies_go_only_where_they_are_due_and_wanted()
    {
        var sent = new List<SaveFlags>();
        var cloud = new Copy(SaveFlags.Cloud, sent);
        using var run = new Run(services =>
        {
            services.AddSingleton<ISaveCopy>(cloud);
            services.AddSingleton<ISaveCopy>(new Copy(SaveFlags.S3, sent));
        });
        SaveLoop.Start();
        run.Pass(10_000);
        Assert.Empty(sent);
        cloud.IsDue = true;
        run.Pass(10_000);
        Assert.Equal([SaveFlags.Cloud], sent);

        // A scene is in neither the file nor a copy before its end.
        sent.Clear();
        run.Get<SaveBehavior>().DisableFlush();
        SaveLoop.SaveTo(SaveFlags.Cloud);
        Assert.Empty(sent);
        run.Get<SaveBehavior>().EnableFlush();
        Assert.Equal([SaveFlags.Cloud], sent);

        sent.Clear();
        cloud.IsOpen = false;
        SaveLoop.SaveTo(SaveFlags.Cloud | SaveFlags.S3);
        Assert.Empty(sent);
        run.HasPayments = true;
        SaveLoop.SaveTo(SaveFlags.Cloud | SaveFlags.S3);
        Assert.Equal([SaveFlags.S3], sent);
    }

    private static int ReadCoins()
    {
        var saver = new TransactionSaver(
            new FileStorage(Run.Save.GetPaths, new StreamPacker(new SaveSettings()), new ZipImplementation(), new Kernova.BugTracking.MockBugTracker(), new Kernova.Logger.ReleaseLogger(new(), [])),
            new ZipImplementation(),
            new Kernova.Utils.Serialize.JsonSerializer(new Kernova.Logger.ReleaseLogger(new(), [])),
            new Kernova.BugTracking.MockBugTracker(),
            new Kernova.Logger.ReleaseLogger(new(), []),
            new StreamPacker(new SaveSettings()));
        return saver.Load() ? saver.Read<UserData>("userData.sav")!.Info.Coins.Count : -1;
    }

    private sealed class Breaking : IBufferCompressor
    {
        private readonly ZipImplementation _zip = new();

        public int WorksFor { get; set; } = int.MaxValue;

        public byte[]? CompressBuffer(byte[] bytes) => WorksFor-- > 0 ? _zip.CompressBuffer(bytes) : null;

        public byte[]? DecompressBuffer(byte[] bytes) => _zip.DecompressBuffer(bytes);
    }

    private sealed class Copy(SaveFlags target, List<SaveFlags> sent) : AbstractCommand, ISaveCopy
    {
        public SaveFlags Target => target;

        public bool IsOpen { get; set; } = true;

        public bool IsDue { get; set; }

        public ICommand Send(byte[]? save)
        {
            Assert.NotNull(save);
            return new Copy(target, sent);
        }

        protected override void ExecInternal()
        {
            sent.Add(target);
            NotifyComplete();
        }
    }
}
