using System.Reflection;
using GameCore.Scripting;
using Kernova.Saves;
using Kernova.Utils.Math;
using Match3.Infrastructure;
using Scripts.Scripting;

namespace Mirel.Tests.App;

public sealed class GameStartTests : IDisposable
{
    private const string Grandfather = "location/grandfather";
    private const string Mill = "location/ml_1_07_carl";

    public GameStartTests() => SavedGames.Delete();

    private static Vector2IntSys? Robin => ObjectScene.CurrentLocation?.Avatar.GetAvatarObject()?.Position;

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void A_new_player_gets_to_the_first_place_and_the_next_start_goes_on_where_the_quests_are()
    {
        using (var first = new GameUnderTest())
        {
            first.EnterPlace();
            Assert.Equal(Grandfather, ObjectScene.GetCurrentLocationName());
            Assert.True(SaveFacade.IsFirstGameSession);
            Assert.Matches("^[0-9a-f]{32}mr3$", SaveFacade.UserInfo.PersonId);
            Assert.Equal(first.Progress.Order(), first.Progress);
            Assert.False(File.Exists(LoadLockFile.Path));

            // A scene leads there through the dark.
            ScreenFader.SetVisibility(true, delay: 0.1f);
            LoadLocationCommand.CreateAndExecute("ml_1_07_carl");
            first.EnterPlace();
            Assert.Equal(Mill, ObjectScene.GetCurrentLocationName());
            Assert.False(ScreenFader.IsVisible);
            Assert.Empty(first.Faults);
        }
        using var second = new GameUnderTest();
        second.EnterPlace();
        Assert.False(SaveFacade.IsFirstGameSession);
        Assert.Equal(Grandfather, ObjectScene.GetCurrentLocationName());
        Assert.Empty(second.Faults);
    }

    [Fact]
    public void The_curtain_opens_on_the_first_scene_as_it_begins()
    {
        using var run = new GameUnderTest();
        Vector2IntSys? covered = null;
        SceneEvent.FinishLoad.AddListener(_ => covered = Robin);
        run.EnterPlace(isGreeted: true);
        Assert.True(InterfaceNeighbours.World.HasWorldInteractionOccupants);
        Assert.False(PanelsVisiblityManager.Instance.IsActive);
        run.Step(30);
        Assert.Equal(covered, Robin);
        Assert.Empty(run.Faults);
    }

    /// <summary>Interfaces between features answer by themselves, so the compiler misses nobody who was not introduced or has changed a method.</summary>
    [Fact]
    public void Whatever_a_feature_asks_another_one_is_answered_there()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        var open = typeof(InterfaceNeighbours).Assembly.GetTypes()
            .Where(static type => type.Name.EndsWith("Neighbours", StringComparison.Ordinal))
            .SelectMany(static type => type.GetProperties(BindingFlags.Static | BindingFlags.Public))
            .Where(static neighbour => neighbour.Name != nameof(LevelNeighbours.Display)) // It comes with a level.
            .SelectMany(static neighbour =>
            {
                var map = neighbour.GetValue(null)!.GetType().GetInterfaceMap(neighbour.PropertyType);
                return map.InterfaceMethods.Where((_, i) => map.TargetMethods[i].DeclaringType!.IsInterface).Select(method => $"{neighbour.Name}.{method.Name}");
            });
        // These two are the same for everybody.
        Assert.Equal(["Course.QuitGame", "Support.OpenStorePage"], open.Order());
    }

    /// <summary>The tap itself belongs to the scene, which is saved when it is over.</summary>
    [Fact]
    public void What_was_won_before_a_tap_sets_off_a_scene_outlives_a_game_that_ends_in_it()
    {
        const string cat = "objects/grandfather/cat";
        int crystals;
        using (var first = new GameUnderTest())
        {
            first.EnterPlace();
            ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.GetScript()!.AddCasesFrom(
                $$"""[{ "Condition": { "Use": { "Name": "{{cat}}" } }, "Instructions": [{ "TalkWindow": { "Title": "avatar", "Text": "alfred.story" } }] }]""");
            PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 77, ItemTypeEnum.GRIND);
            crystals = PortfolioManager.Instance.CrystalsCount;
            ObjectScene.CurrentLocation!.Objects.FindByName(cat)!.StartInteraction(null);
            first.Until(static () => !SaveBehavior.Instance.IsFlushEnabled, "The scene");
            Assert.NotNull(SaveFacade.Locations.GetCachedInteraction(Grandfather, cat));
        }
        using var next = new GameUnderTest();
        next.EnterPlace();
        Assert.Equal((crystals, null), (PortfolioManager.Instance.CrystalsCount, SaveFacade.Locations.GetCachedInteraction(Grandfather, cat)));
    }

    /// <summary>The story once ended with the first place, and its last talk with it.</summary>
    [Fact]
    public void Whoever_had_finished_the_first_place_finds_the_road_to_the_mill()
    {
        using (var former = new GameUnderTest())
        {
            former.EnterPlace();
            GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0].Finish();
            SaveFacade.Locations.GetOrCreateLocation(Grandfather).VarsMap["talk_9"] = 1;
            SaveLoop.SaveTo(SaveFlags.Disk);
        }
        using var now = new GameUnderTest();
        now.EnterPlace();
        now.Until(
            static () =>
            {
                (GameUnderTest.Find("Skip") ?? GameUnderTest.Find("Collect") ?? GameUnderTest.Find("Next"))?.Press();
                return ObjectScene.CurrentLocation?.Objects.FindByName("objects/grandfather/signpost")?.StateName == "open" && !InterfaceNeighbours.World.HasWorldInteractionOccupants;
            },
            "The signpost");
        Assert.Empty(now.Faults);
    }

    [Fact]
    public void Who_has_finished_the_story_goes_on_in_the_last_place()
    {
        using (var last = new GameUnderTest())
        {
            last.EnterPlace();
            GlobalQuestManager.SkipActiveMainlineByMigration();
            Assert.Null(TravelNeighbours.Course.ActiveLocation);
            LoadLocationCommand.CreateAndExecute(Mill);
            last.EnterPlace();
            SaveLoop.SaveTo(SaveFlags.Disk);
        }
        using var next = new GameUnderTest();
        next.EnterPlace();
        Assert.Equal(Mill, ObjectScene.GetCurrentLocationName());
        Assert.Empty(next.Faults);
    }

    /// <summary>Those between begin only in their own places.</summary>
    [Fact]
    public void Developers_skip_as_many_questlines_as_they_like()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        game.Until(static () => Game.Current.Scenes.Find<EnergyBubble>() is not null, "A price");
        GlobalQuestManager.SkipMainLineTo("quest_lines/ml_1_08_dramatist");
        game.Until(static () => ObjectScene.GetCurrentLocationName() == "location/ml_1_08_dramatist", "The theatre");
        game.EnterPlace();
        Assert.Equal(
            [QuestLineStateEnum.Complete, QuestLineStateEnum.Complete],
            GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.MainQuestLine).Take(2).Select(static questLine => questLine.CurrentState));
        Assert.False(GlobalQuestManager.IsSkippingNow);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_save_that_cannot_be_opened_holds_the_start_until_it_can()
    {
        using (var first = new GameUnderTest())
            first.EnterPlace();
        using var run = new GameUnderTest();
        using (File.Open(new FileSavePaths(Storage.DataFolder).MainPath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            run.Until(static () => GameUnderTest.Find("SaveNotOpened") is not null, "The notice");
            run.Step(60);
        }
        run.Tap("SaveNotOpened");
        run.EnterPlace();
        Assert.False(SaveFacade.IsFirstGameSession);
    }

    [Theory]
    [InlineData("location/gone")]
    [InlineData("location/ml_1_08_dramatist")]
    public void Every_damage_before_the_start_still_leads_to_a_place(string house)
    {
        using (var run = new GameUnderTest())
            run.EnterPlace();
        foreach (string file in Directory.GetFiles(Storage.DataFolder, "save*"))
            File.WriteAllText(file, "Not a save.");
        using (var run = new GameUnderTest())
        {
            run.Until(static () => GameUnderTest.Find("SaveDamaged") is not null, "The notice");
            run.Step(60);
            run.Tap("SaveDamaged");
            run.EnterPlace();
            Assert.Equal(Grandfather, ObjectScene.GetCurrentLocationName());
            SaveFacade.UserInfo.CurrentHouseName = house;
        }
        using (var run = new GameUnderTest())
        {
            run.EnterPlace();
            Assert.Equal(Grandfather, ObjectScene.GetCurrentLocationName());
        }
    }

    [Fact]
    public void Requests_for_places_wait_for_each_other_and_each_is_answered_once()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        var told = new List<string>();
        SceneEvent.StartLoad.AddListener(location => told.Add("to " + location));
        SceneEvent.Ready.AddListener(() => told.Add("ready"));

        LoadLocationCommand.CreateAndExecute("ml_1_07_carl", _ => told.Add("mill"));
        LoadLocationCommand.CreateAndExecute(Mill, _ => told.Add("mill, too"));
        LoadLocationCommand.CreateAndExecute(Grandfather, _ => told.Add("home"));
        Assert.True(LoadLocationCommand.IsPending(Grandfather));
        run.Until(() => told.Contains("mill, too"), "The mill");
        // Nobody presses a button between two places.
        run.EnterPlace();

        Assert.Equal([$"to {Mill}", "ready", "mill", "mill, too", $"to {Grandfather}", "ready", "home"], told);
        Assert.False(LoadLocationCommand.IsPending());
        Assert.Empty(run.Faults);
    }

    /// <summary>The avatar can reach a lamp when the player has already decided to travel.</summary>
    [Fact]
    public void A_level_that_begins_first_is_played_before_the_journey()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        ObjectScene.OpenMatch3Scene(new M3Level("2", "2"));
        LoadLocationCommand.CreateAndExecute(Mill);
        run.Until(static () => ObjectScene.IsInsideM3Level() && !ObjectScene.IsSceneLoading, "The board");
        run.Step(600);
        Assert.False(ObjectScene.IsSceneLoading);
        Assert.True(LoadLocationCommand.IsPending(Mill));
        ObjectScene.CloseMatch3Scene();
        run.Until(static () => GameUnderTest.Find("Start") is not null, "The start button");
        run.EnterPlace();
        Assert.Equal((Mill, false), (ObjectScene.GetCurrentLocationName(), ObjectScene.IsInsideM3Level()));
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void A_place_that_cannot_be_opened_asks_to_try_again()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        LoadLocationCommand.CreateAndExecute("nowhere");
        for (int attempt = 0; attempt < 2; attempt++)
        {
            run.Until(static () => GameUnderTest.Find("SupportOnLoad") is not null, "The question");
            run.Step(60);
            run.Tap("SupportOnLoad");
            run.Step(60);
        }
        Assert.Contains(run.Faults, static fault => fault.Contains("Invalid location config"));
    }

    [Fact]
    public void A_place_that_could_not_be_opened_at_first_opens_as_usual()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        int attempts = 0;
        SceneEvent.FinishLoad.AddListener(_ =>
        {
            if (attempts++ == 0)
                throw new InvalidOperationException("Only the first time");
        });
        LoadLocationCommand.CreateAndExecute(Mill);
        run.Until(static () => GameUnderTest.Find("SupportOnLoad") is not null, "The question");
        run.Step(60);
        run.Tap("SupportOnLoad");
        run.EnterPlace();
        Assert.Equal(Mill, ObjectScene.GetCurrentLocationName());
        Assert.Single(Game.Current.Scenes.FindAll<LocationController>());
    }

    [Fact]
    public void Whoever_clicks_fast_starts_once()
    {
        using var run = new GameUnderTest();
        run.EnterPlace();
        int starts = 0;
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartLocation)).AddListener((_, _, _, _) => starts++);
        LoadLocationCommand.CreateAndExecute("grandfather");
        run.Until(static () => GameUnderTest.Find("Start") is not null, "The start button");
        var point = GameUnderTest.Find("Start")!.ScreenPlace;
        for (int click = 0; click < 6; click++)
        {
            Input.Press(point);
            Input.Release(point);
            run.Step(click % 2);
        }
        run.Until(() => starts > 0 && !ObjectScene.IsSceneLoading, "The place");
        run.Step(60);
        Assert.Equal(1, starts);
    }

    [Theory]
    [InlineData("scenes", "The message")]
    [InlineData("locationsBundles", "SupportOnLoad")]
    [InlineData("loading", "The place")]
    public void Without_some_of_its_content_the_game_still_leads_on_or_says_what_is_wrong(string missing, string end)
    {
        string own = Storage.ContentFolder;
        string damaged = Directory.CreateTempSubdirectory().FullName;
        foreach (string entry in Directory.GetFileSystemEntries(own).Where(entry => Path.GetFileName(entry) != missing))
            File.CreateSymbolicLink(Path.Combine(damaged, Path.GetFileName(entry)), entry);
        try
        {
            UseContent(damaged);
            if (end == "The message")
            {
                Assert.Contains("install it again", Assert.Throws<IOException>(static () => new GameUnderTest()).Message);
                return;
            }
            using var run = new GameUnderTest();
            run.Until(
                () =>
                {
                    GameUnderTest.Find("Skip")?.Press();
                    return end == "The place" ? GameState.IsReady : GameUnderTest.Find(end) is not null;
                },
                end);
        }
        finally
        {
            UseContent(own);
            Directory.Delete(damaged, recursive: true);
        }

        static void UseContent(string folder)
        {
            Storage.ContentFolder = folder;
            Assets.UseFolder(folder);
        }
    }
}
