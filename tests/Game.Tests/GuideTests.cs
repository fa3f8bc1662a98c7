using Kernova.Configs;
using Kernova.Extensions;
using Kernova.Localizations;
using Match3.Infrastructure;
using Mirel.Tutorial;
using Mirel.Tutorial.Configs;
using UI.Setup.Craft;

namespace Mirel.Tests.App;

/// <summary>A new player in the first place.</summary>
public sealed class GuideTests : IDisposable
{
    public GuideTests() => Dispose();

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void A_player_who_leaves_the_first_scene_can_play_and_is_led_on_from_one_thing_to_the_next()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        Assert.False(InterfaceNeighbours.World.HasWorldInteractionOccupants);

        var guide = TutorialsManager.Instance;
        Assert.Equal("tutorials/first_trash", guide.ActiveTutorialName());
        ObjectScene.CurrentLocation!.Objects.First(static obj => obj.Tags.Contains("trash")).IncAndDispatchInteractions();
        Assert.Equal("tutorials/first_repair", guide.ActiveTutorialName());
        Assert.True(SaveFacade.Tutorials.GetTutorialPassed("tutorials/first_trash"));

        // One that can't go on leaves, and comes again in the next game.
        guide.BreakCurrent();
        Assert.False(guide.IsAnyTutorialActive());
        Assert.False(SaveFacade.Tutorials.GetTutorialPassed("tutorials/first_repair"));
    }

    /// <summary>Nothing else brings it back, and one attempt may not be enough.</summary>
    [Fact]
    public void Who_has_no_energy_left_is_led_to_the_first_level_until_it_is_won()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        Assert.Equal("tutorials/first_trash", TutorialsManager.Instance.ActiveTutorialName());
        PortfolioManager.Instance.RemoveItemFromInventory(PortfolioManager.RESOURCES_ENERGY, SaveFacade.Inventory.CountItem(PortfolioManager.RESOURCES_ENERGY));
        ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/lamp")!.IncAndDispatchInteractions();
        for (int attempt = 1; attempt <= 2; attempt++)
        {
            game.Until(() => IsLessonSeen("guide.first_level"), "The lesson");
            game.TapInTurn("StartMatch3Button");
            game.PlayOfferedLevel();
            Assert.False(IsLessonSeen("guide.first_level"));
            ObjectScene.CloseMatch3Scene();
            game.AwaitWayBack();
        }
        M3Level.CompleteM3Level("1");
        Assert.Equal("tutorials/first_quest", TutorialsManager.Instance.ActiveTutorialName());
    }

    /// <summary>The button that plays the next level slides in where the talk had its arrow.</summary>
    [Fact]
    public void Taps_that_hurry_through_the_first_talk_open_no_level()
    {
        using var game = new GameUnderTest();
        game.EnterPlace(isGreeted: true);
        game.Until(static () => !InterfaceController.Instance.UIQueue.IsIdle, "The talk");
        var arrow = new System.Numerics.Vector2(1180, 105);
        for (int left = 6; left > 0; left -= InterfaceController.Instance.UIQueue.IsIdle ? 1 : 0)
        {
            Input.Press(arrow);
            Input.Release(arrow);
            game.Step(15);
        }
        Assert.False(InterfaceController.Instance.IsTopActiveWindow("Match3.Match3Start"));
        game.Step(60);
        game.Tap("StartMatch3Button");
        game.AwaitLevelStart();
    }

    /// <summary>The next tap pays it.</summary>
    [Fact]
    public void What_the_guide_points_at_keeps_its_price_behind_a_window()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        game.Until(IsPriceOpen, "The price");
        InterfaceController.Instance.ShowWindow(UI.Setup.Error.SaveNotWritten.Create(null));
        game.Step(60);
        InterfaceController.Instance.BackButtonPressed();
        game.Step(60);
        Assert.True(IsPriceOpen());

        static bool IsPriceOpen() => ObjectScene.CurrentLocation!.Interactor.Guided is { } thing && LocationNeighbours.Bubbles.TouchFocused == thing;
    }

    [Fact]
    public void The_guide_leads_back_when_something_else_has_moved_its_target_off_the_screen()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        game.Until(IsShown, "The lesson");
        InterfaceController.Instance.ShowWindow(UI.Setup.Error.SaveNotWritten.Create(null));
        game.Step(30);
        var camera = CameraController.Instance!;
        camera.ResetCameraMoving();
        camera.SetCameraPositionImmediately(new System.Numerics.Vector2(camera.Owner.Position.X + 5000, 0));
        InterfaceController.Instance.BackButtonPressed();
        game.Until(IsShown, "The lesson");

        static bool IsShown() => Game.Current.Scenes.FindAll<UI.Tutorial.TutorialScreen>().Exists(static screen => screen.Get<Canvas>() is { Enabled: true });
    }

    /// <summary>Who has skipped the first places comes there later.</summary>
    [Fact]
    public void The_first_lesson_waits_until_the_player_is_in_the_garden()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        GlobalQuestManager.SkipMainLineTo("quest_lines/ml_1_08_dramatist");
        game.Until(static () => !GlobalQuestManager.IsSkippingNow, "The end of the skip");
        game.EnterPlace(isGreeted: true);
        Assert.Equal("location/ml_1_08_dramatist", ObjectScene.GetCurrentLocationName());
        var lesson = TutorialController.TryCreate("tutorials/first_trash", TutorialsManager.Instance)!;
        SaveFacade.Locations.GetOrCreateLocation(ObjectScene.GetCurrentLocationName()).VarsMap["intro"] = 1;
        lesson.CheckActivation();
        SignalsContext.Dispatch(EventEnum.ResourceGained, "resources/energy");
        Assert.Null(TutorialsManager.Instance.ActiveTutorialName());
        LoadLocationCommand.CreateAndExecute("grandfather");
        game.EnterPlace(isGreeted: true);
        lesson.CheckActivation();
        Assert.Equal("tutorials/first_trash", TutorialsManager.Instance.ActiveTutorialName());
    }

    [Fact]
    public void A_lesson_speaks_the_language_of_the_game_and_lets_others_wait_for_their_turn()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        foreach (string language in new[] { "English", "German" })
        {
            Localization.Instance.SetLanguage(language);
            string text = Localization.String("guide.first_trash");
            Assert.Contains(Game.Current.Scenes.FindAll<Text>(), label => label.Value == text);
        }
        var guide = TutorialsManager.Instance;
        M3Level.CompleteM3Level("1");
        SignalsContext.Dispatch(EventEnum.WindowOpen, "Craft.LocationCraft");
        Assert.Equal("tutorials/first_trash", guide.ActiveTutorialName());
        guide.BreakCurrent();
        game.Step(2);
        Assert.Equal("tutorials/first_quest", guide.ActiveTutorialName());
        // That window has been closed since: its lesson waits for the next time.
        guide.BreakCurrent();
        game.Step(2);
        Assert.False(guide.IsAnyTutorialActive());
    }

    /// <summary>One that lasts keeps others away, and the daily gifts.</summary>
    [Fact]
    public void The_first_thing_out_of_any_cauldron_ends_its_lesson()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var ends = new List<string?>();
        ConfigManager.GetConfig<JConfigTutorial>("tutorials/first_craft")!.ClosureEvents.ForEach(condition => condition.AddListeners(leaf => ends.Add(leaf.Item)));
        var recipes = GlobalQuestManager.Instance.QuestLines
            .Select(static line => BalanceManager.Instance.GetQuestLineRecipes(line.Name["quest_lines/".Length..])).Append(BalanceManager.Instance.GetGlobalRecipes())
            .SelectMany(static book => book?.Values.Where(static recipe => recipe.Result.IsFilled() && !recipe.IsMadeByObject) ?? []).Select(static recipe => recipe.Self);
        Assert.Equivalent(recipes.Distinct(), ends, strict: true);
    }

    /// <summary>The quest wants two planks: the guide doesn't lead on before. The workbench takes two pieces of wood.</summary>
    [Theory]
    [InlineData(2, "again", "mend"), InlineData(0, "brew")]
    public void The_guide_leads_from_the_cauldron_to_what_the_player_can_do(int wood, params string[] steps)
    {
        const string Plank = "craft_items/grandfather/plank";
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        TutorialsManager.Instance.BreakCurrent();
        SaveFacade.Inventory.AddItem("craft_items/grandfather/wood", new("craft_items/grandfather/wood", wood, Mirel.Economy.ItemTypeEnum.GRIND));
        SaveFacade.Inventory.AddItem("craft_items/grandfather/iron", new("craft_items/grandfather/iron", 1, Mirel.Economy.ItemTypeEnum.GRIND));
        var guide = TutorialController.TryCreate("tutorials/first_cauldron", TutorialsManager.Instance)!;
        guide.Start();
        InterfaceController.Instance.ShowWindow(LocationCraft.Create(null, static () => { }));
        game.Step(20);
        Assert.Contains("put", $"{guide}");
        foreach (string next in steps)
        {
            SignalsContext.Dispatch(EventEnum.CraftingBegined, Plank);
            Assert.Contains("brew", $"{guide}");
            SaveFacade.Inventory.AddItem(Plank, new(Plank, 1, Mirel.Economy.ItemTypeEnum.GRIND));
            SignalsContext.Dispatch(EventEnum.CraftingFinished, Plank);
            Assert.Contains(next, $"{guide}");
        }
        Assert.Equal(wood == 0, guide.IsCompleted);
    }

    /// <summary>One stood behind a tree, and nobody found the glass house.</summary>
    [Theory]
    [InlineData("grandfather", "signpost", "open")]
    [InlineData("grandfather", "glass-path", "glitters")]
    [InlineData("greenhouse", "way-home", "start")]
    [InlineData("ml_1_07_carl", "signpost", "open")]
    [InlineData("ml_1_07_carl", "playbill", "open")]
    [InlineData("ml_1_08_dramatist", "signpost", "open")]
    public void Ways_to_other_places_can_be_seen(string place, string name, string state)
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        LoadLocationCommand.CreateAndExecute(place);
        game.EnterPlace(isGreeted: true);
        var objects = ObjectScene.CurrentLocation!.Objects;
        var way = objects.FindByName($"objects/{place}/{name}")!;
        way.ChangeState(state);
        game.Step(2);
        var middle = way.GetRenderersBounds().Center;
        // Houses leave their corners free, trees don't.
        Assert.DoesNotContain(objects, thing => thing != way && thing.Type == TypeEnum.OBJECT && thing.Size is { X: 1, Y: 1 }
            && thing.Position.X + thing.Position.Y < way.Position.X + way.Position.Y && thing.GetRenderersBounds().Contains(middle));
    }

    /// <summary>The daily gifts and all that waits for its turn come meanwhile.</summary>
    [Fact]
    public void A_lesson_rests_while_the_player_has_closed_its_window()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        var guide = TutorialsManager.Instance;
        guide.BreakCurrent();
        for (int visit = 1; visit <= 2; visit++)
        {
            InterfaceController.Instance.ShowWindow(LocationCraft.Create(null, static () => { }));
            game.Until(guide.IsAnyTutorialActive, "The lesson");
            InterfaceController.Instance.CloseWindow<LocationCraft>();
            Assert.Equal((false, "tutorials/first_craft"), (guide.IsAnyTutorialActive(), guide.ActiveTutorialName()));
        }
    }

    /// <summary>Nothing waits for it elsewhere, and the camera is free.</summary>
    [Fact]
    public void A_lesson_rests_while_the_player_is_in_another_place()
    {
        using var game = new GameUnderTest();
        LeaveFirstScene(game);
        SaveFacade.Locations.GetOrCreateLocation("location/greenhouse").VarsMap["intro"] = 1;
        Assert.Equal((true, true), Course());
        LoadLocationCommand.CreateAndExecute("greenhouse");
        game.EnterPlace(isGreeted: true);
        Assert.Equal((false, false), Course());
        LoadLocationCommand.CreateAndExecute("grandfather");
        game.EnterPlace(isGreeted: true);
        Assert.Equal((true, true), Course());

        (bool IsLed, bool IsCameraHeld) Course()
        {
            game.Step(200);
            return (TutorialsManager.Instance.IsAnyTutorialActive(), CameraController.Instance!.ReturnToAvatarLock.IsLocked);
        }
    }

    [Fact]
    public void Quests_that_are_done_before_their_turn_still_have_their_scenes_and_rewards()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        for (int quest = 1; quest <= 3; quest++)
            GlobalQuestManager.Instance.FindQuest(Name(quest))!.Finish();
        for (int quest = 1; quest <= 3; quest++)
        {
            game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Quests.Quest"), "The reward");
            Assert.Equal((true, false), (IsRewardShown(quest), IsRewardShown(quest + 1)));
            InterfaceController.Instance.CloseAllWindows();
            game.Until(static () => !InterfaceController.Instance.UIQueue.IsIdle, "The talk");
            InterfaceController.Instance.UIQueue.SkipQueueByMigration();
            InterfaceController.Instance.CloseAllWindows();
        }
        Assert.Empty(game.Faults);

        static string Name(int quest) => $"quests/grandfather/quest_{quest}";
        static bool IsRewardShown(int quest) => SaveFacade.Quests.GetQuest(Name(quest))!.IsRewardShown;
    }

    /// <summary>More levels need a new number in the script of the place.</summary>
    [Fact]
    public void Whoever_has_won_all_levels_plays_old_ones_at_the_star_lamp()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var lamp = ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/star-lamp")!;
        SaveFacade.Match3.AddCompletedLevel(ConfigLevelsOrder.Instance.QuestLines["mainline"][^1].LevelName);
        game.Until(() => lamp.StateName == "encore", "The light");
        lamp.StartInteraction(null);
        game.Until(static () => ObjectScene.IsInsideM3Level() && !ObjectScene.IsSceneLoading, "The board");
        Assert.Empty(game.Faults);
    }

    /// <summary>The last talk was heard when it neither brought Alfred home nor showed the road, and no levels are left for his lamp.</summary>
    [Fact]
    public void An_old_end_of_the_first_place_goes_on_with_Alfred_and_the_road()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var place = ObjectScene.CurrentLocation!;
        var known = SaveFacade.Locations.GetOrCreateLocation(place.Name!).VarsMap;
        known["home"] = 1;
        for (int talk = 2; talk <= 11; talk++)
            known[$"talk_{talk}"] = 1;
        for (int quest = 1; quest <= 8; quest++)
            GlobalQuestManager.Instance.FindQuest($"quests/grandfather/quest_{quest}")!.Finish();
        Until(() => place.Objects.FindByName("objects/grandfather/signpost")!.StateName == "open", "The road");
        Until(() => place.Objects.FindByName("objects/shared/alfred") is not null, "Alfred");
        Until(static () => Wish(1) is not null, "His wishes");

        SaveFacade.Match3.AddCompletedLevel(ConfigLevelsOrder.Instance.QuestLines["mainline"][^1].LevelName);
        Until(() => place.Objects.FindByName("objects/grandfather/star-lamp")!.StateName == "encore", "The light");
        Wish(1)!.Finish();
        Wish(2)!.Finish();
        Until(static () => (Wish(3)!.GetTask(1) as ObjectTask)!.IsComplete, "The lamp that burns already");
        Assert.Empty(game.Faults);

        static ObjectQuest? Wish(int quest) => GlobalQuestManager.Instance.FindQuest($"quests/lamplighter/quest_{quest}");
        void Until(Func<bool> isSo, string what) => game.Until(
            () =>
            {
                GameUnderTest.Find("Skip")?.Press();
                return isSo();
            },
            what);
    }

    [Fact]
    public void Stars_stay_for_an_evening_and_for_another_one_that_is_paid()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var place = ObjectScene.CurrentLocation!;
        var evening = GlobalQuestManager.Instance.FindQuestLine("quest_lines/starfall")!;
        GlobalQuestManager.Instance.FindQuestLine("quest_lines/lamplighter")!.Finish();
        SaveFacade.Locations.GetOrCreateLocation(place.Name!).VarsMap["talk_12"] = 1;
        Until(() => evening.IsActive && CountStars() == 5, "The stars");
        place.Objects.FindByName("objects/grandfather/fallen-star")!.ChangeState("stand");

        SynchronousDateTime.DebugTimeShift += evening.TimeLeft;
        // Who is away hears of it later.
        Input.Press(Screen.Size / 2);
        try
        {
            Until(static () => InterfaceController.Instance.IsTopActiveWindow("Questline.ExpiredCanProlong"), "The end of the evening");
            InterfaceController.Instance.CloseAllWindows();
            Until(() => CountStars() == 0, "The empty garden");
            evening.Prolong();
            Until(() => CountStars() == 5, "The next evening");
            Assert.Equal(4, (evening.FindQuest("quests/starfall/quest_1")!.GetTask(1) as ObjectTask)!.Config.EventList.OfType<TokenActivationEvent>().Single().Value);

            evening.FindQuest("quests/starfall/quest_1")!.Finish();
            Until(() => CountStars() == 0, "The way home");
        }
        finally
        {
            SynchronousDateTime.DebugTimeShift = 0;
        }
        Assert.Empty(game.Faults);

        int CountStars() => place.Objects.Count(static obj => obj.Name == "objects/grandfather/fallen-star");
        void Until(Func<bool> isSo, string what) => game.Until(
            () =>
            {
                if (isSo())
                    return true;
                foreach (string button in new[] { "Skip", "Close", "Ok" })
                    GameUnderTest.Find(button)?.Press();
                return false;
            },
            what);
    }

    [Fact]
    public void What_was_done_before_its_quest_came_counts()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var objects = ObjectScene.CurrentLocation!.Objects;
        Give("plank");
        objects.FindAllByName("objects/grandfather/bed", LayerEnum.OBJECTS)[0].SetState("planted");
        objects.FindByName("objects/grandfather/door-lamp")!.SetState("lit");
        Assert.Equal((3, 2), Task(1, 1)!.Config.Count());
        for (int quest = 1; quest <= 7; quest++)
        {
            if (quest == 4)
                Assert.Equal((2, 1), Task(4, 2)!.Config.Count());
            if (quest == 6)
                Assert.Equal((2, 1), Task(6, 2)!.Config.Count());
            GlobalQuestManager.Instance.FindQuest($"quests/grandfather/quest_{quest}")!.Finish();
        }
        Assert.True(Task(8, 1)!.IsComplete);

        static void Give(string thing) => PortfolioManager.Instance.AddItemWithoutDrop("craft_items/grandfather/" + thing, 1, ItemTypeEnum.GRIND);
        static ObjectTask? Task(int quest, int id) => GlobalQuestManager.Instance.FindQuest($"quests/grandfather/quest_{quest}")!.GetTask(id) as ObjectTask;
    }

    [Fact]
    public void A_completed_quest_pays_and_the_next_one_begins_with_a_talk_that_comes_once()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        game.Step(60);
        Assert.True(InterfaceController.Instance.UIQueue.IsIdle);
        GlobalQuestManager.Instance.FindQuest("quests/grandfather/quest_1")!.Finish();
        game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Quests.Quest"), "The reward");
        Assert.True(InterfaceController.Instance.UIQueue.IsIdle);
        InterfaceController.Instance.CloseAllWindows();
        game.Until(static () => !InterfaceController.Instance.UIQueue.IsIdle, "The talk");
        InterfaceController.Instance.UIQueue.SkipQueueByMigration();
        InterfaceController.Instance.CloseAllWindows();
        // Taps that hurry through the talk must not reach what lies behind it.
        game.Step(10);
        Assert.False(WorldInteraction.Instance.IsWorldInteractionEnabled);
        game.Step(110);
        Assert.True(WorldInteraction.Instance.IsWorldInteractionEnabled);
        Assert.True(InterfaceController.Instance.UIQueue.IsIdle);
        Assert.Empty(game.Faults);
    }

    private static bool IsLessonSeen(string text) => Game.Current.Scenes.FindAll<UI.Tutorial.TutorialScreen>()
        .Exists(screen => screen.Get<Canvas>() is { Enabled: true } && screen.Owner.GetAllInChildren<Text>().Exists(label => label.Value == Localization.String(text)));

    private static void LeaveFirstScene(GameUnderTest game)
    {
        game.EnterPlace(isGreeted: true);
        game.Until(static () => InterfaceNeighbours.World.HasWorldInteractionOccupants, "The first scene");
        LoadLocationCommand.CreateAndExecute("grandfather");
        game.EnterPlace(isGreeted: true);
    }
}
