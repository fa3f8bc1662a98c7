using System.Numerics;
using Gallery;
using Match3.Infrastructure;
using Mirel.Location.Config;
using Mirel.Quests.Ui;

namespace Mirel.Tests.App;

/// <summary>Where quests lead the player, and how the story goes on when they are done.</summary>
public sealed class QuestRoadTests : IDisposable
{
    private static GlobalQuestLine Story => GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void A_task_about_levels_leads_into_the_next_one()
    {
        using var game = new GameUnderTest();
        Enter(game);
        while (!Story.GetActiveQuest().Config!.TaskList.Exists(static task => task.IsAboutLevels))
            Story.GetActiveQuest().Finish();
        foreach (var other in Story.GetActiveQuest().TaskList!.Where(static task => !task.Config.IsAboutLevels).ToArray())
            other.Finish(complete: true);
        InterfaceController.Instance.ShowWindow(UI.Setup.Quests.Quest.Create(Story));
        game.Until(static () => GameUnderTest.Find("Task/Row/Go") is not null, "The task");
        game.Step(60);
        game.Tap("Task/Row/Go");
        game.PlayOfferedLevel();
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_end_of_a_story_shows_its_last_reward_and_is_celebrated(bool afterRestart)
    {
        var game = new GameUnderTest();
        try
        {
            Enter(game);
            string last = "";
            while (Story.IsActive)
            {
                last = Story.GetActiveQuest().Name;
                Story.GetActiveQuest().Finish();
            }
            if (afterRestart)
            {
                SaveFacade.Instance.Save();
                game.Dispose();
                game = new GameUnderTest();
                game.EnterPlace();
            }
            game.Until(() => SaveFacade.Quests.GetQuest(last)!.IsRewardShown, "The reward");
            game.Step(60);
            GameUnderTest.Find("Rewards/Collect")!.Press();
            game.Until(
                static () =>
                {
                    GameUnderTest.Find("Skip")?.Press();
                    return GameUnderTest.Find("QuestlineEnd/Page/Go") is not null;
                },
                "The end of the story");
            Assert.Empty(game.Faults);
        }
        finally
        {
            game.Dispose();
        }
    }

    /// <summary>The last task was a level, which can be won anywhere.</summary>
    [Fact]
    public void Nothing_gives_away_how_a_story_ends_before_the_player_comes_to_its_last_scene()
    {
        using var game = new GameUnderTest();
        Enter(game);
        LoadLocationCommand.CreateAndExecute("greenhouse");
        game.EnterPlace();
        while (Story.IsActive)
            Story.GetActiveQuest().Finish();
        var next = new GallerySideLine(QuestLineTypeEnum.SideQuestLine);
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(next);
        next.SetAvailable();
        UIAutoShowWindowsController.Instance.NeedToShowQuestlinesNavigation();
        for (int frame = 0; frame < 300; frame++)
        {
            game.Step();
            Assert.False(InterfaceController.Instance.IsTopActiveWindow("Match3.QuestlineEnd") || InterfaceController.Instance.IsTopActiveWindow("Questline.Navigation"));
            InterfaceController.Instance.CloseAllWindows();
        }
        LoadLocationCommand.CreateAndExecute("grandfather");
        game.EnterPlace();
        game.Until(
            static () =>
            {
                GameUnderTest.Find("Skip")?.Press();
                GameUnderTest.Find("Rewards/Collect")?.Press();
                return InterfaceController.Instance.IsTopActiveWindow("Match3.QuestlineEnd");
            },
            "The end of the story");
        Assert.True(SaveFacade.Quests.GetQuest("quests/grandfather/quest_8")!.IsRewardShown);
        InterfaceController.Instance.CloseAllWindows();
        game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Questline.Navigation"), "What follows it");
        Assert.Empty(game.Faults);
    }

    /// <summary>The game is killed while each of them is open.</summary>
    [Fact]
    public void What_follows_the_last_scene_comes_before_all_else_until_the_player_has_closed_it()
    {
        var game = new GameUnderTest();
        try
        {
            Enter(game);
            StoryEnding.Begin();
            SaveFacade.Instance.Save();
            foreach (string window in (string[])["Questline.Finish", "Questline.MainQueslineCompleted", "Questline.Navigation"])
            {
                game.Until(static () => InterfaceController.Instance.HasActiveWindows, window);
                Assert.True(InterfaceController.Instance.IsTopActiveWindow(window), window);
                game.Dispose();
                game = new GameUnderTest();
                game.EnterPlace();
                game.Until(static () => InterfaceController.Instance.HasActiveWindows, window + " again");
                Assert.True(InterfaceController.Instance.IsTopActiveWindow(window), window + " again");
                InterfaceController.Instance.CloseAllWindows();
            }
            game.Until(static () => SaveFacade.MiscInfo.EndingWindowsLeft == 0, "The end");
            Assert.Empty(game.Faults);
        }
        finally
        {
            game.Dispose();
        }
    }

    [Fact]
    public void Between_the_windows_after_the_last_scene_the_player_sees_the_place()
    {
        using var game = new GameUnderTest();
        Enter(game);
        StoryEnding.Begin();
        for (int i = 0; i < 3; i++)
        {
            game.Step();
            // Others ask meanwhile, too.
            UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
            game.Until(static () => InterfaceController.Instance.HasActiveWindows, "A window");
            InterfaceController.Instance.CloseAllWindows();
            game.Until(static () => InterfaceController.Instance.IsMainUIActive, "The place");
            double seen = Time.Now;
            game.Until(() => InterfaceController.Instance.HasActiveWindows || Time.Now > seen + 0.9, "A second");
            Assert.False(InterfaceController.Instance.HasActiveWindows);
        }
    }

    /// <summary>Else it would begin behind the window, and go on over the board.</summary>
    [Fact]
    public void A_scene_that_is_due_comes_before_the_level_that_the_player_asks_for()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        GlobalQuestManager.Instance.FindQuest("quests/grandfather/quest_1")!.Finish();
        M3LevelController.StartCurrentM3Level();
        Assert.Equal((true, null), (ObjectScene.IsTellingStory, GameUnderTest.Find("LevelStart")));
        Assert.Empty(game.Faults);
    }

    /// <summary>The boat needs level 12. On the way there, level 10 brings a gift.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scene_that_is_due_comes_before_the_repair_to_which_a_level_leads_back(bool isKilled)
    {
        var game = new GameUnderTest();
        try
        {
            Enter(game);
            for (int level = 1; level < 10; level++)
                M3Level.CompleteM3Level($"{level}");
            SaveFacade.Locations.GetOrCreateLocation(ObjectScene.GetCurrentLocationName()).VarsMap["boosters"] = 4;
            ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/boat")!.ChangeState("repair");
            game.TapInTurn("Third/MakeAlone/TextButton");
            game.PlayOfferedLevel();
            GameUnderTest.EndLevel(isWin: true);
            game.AwaitWin();
            if (isKilled)
            {
                game.Dispose();
                game = new GameUnderTest();
                game.EnterPlace();
            }
            else
            {
                game.Tap("LevelWin/Tap");
                game.AwaitWayBack();
            }
            game.Step(10);
            Assert.Equal((true, false), (ObjectScene.IsTellingStory, InterfaceController.Instance.IsWindowSetuped<UI.Setup.Repair.Repair>()));
            game.Until(static () => InterfaceController.Instance.IsWindowSetuped<UI.Setup.Repair.Repair>(), "The repair again");
            Assert.False(ObjectScene.IsTellingStory);
            Assert.Empty(game.Faults);
        }
        finally
        {
            game.Dispose();
        }
    }

    [Fact]
    public void Who_has_heard_all_other_stories_is_promised_no_more_at_the_end()
    {
        using var game = new GameUnderTest();
        Enter(game);
        foreach (var other in GlobalQuestManager.Instance.QuestLines.Where(static line => line.Type is QuestLineTypeEnum.SideQuestLine or QuestLineTypeEnum.SpecialQuestLine))
        {
            other.Accept();
            other.Finish();
        }
        StoryEnding.Begin();
        game.Until(
            static () =>
            {
                Assert.False(InterfaceController.Instance.IsTopActiveWindow("Questline.MainQueslineCompleted"));
                InterfaceController.Instance.CloseAllWindows();
                return SaveFacade.MiscInfo.EndingWindowsLeft == 0;
            },
            "The end");
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void All_other_stories_are_told_only_when_no_special_one_waits()
    {
        const string Alert = "Questline.AllSideQueslinesCompleted";
        using var game = new GameUnderTest();
        Enter(game);
        var special = new GallerySideLine(QuestLineTypeEnum.SpecialQuestLine);
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(special);
        special.SetAvailable();
        var others = GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.SideQuestLine);
        foreach (var other in others)
        {
            other.Accept();
            other.Finish();
        }
        game.Until(
            () =>
            {
                Assert.False(InterfaceController.Instance.IsTopActiveWindow(Alert));
                InterfaceController.Instance.CloseAllWindows();
                return others.TrueForAll(static other => !SaveFacade.Quests.GetQuestLine(other.Name)!.IsEndUnseen);
            },
            "The ends of all others");
        special.Accept();
        special.Finish();
        game.Until(static () => InterfaceController.Instance.IsTopActiveWindow(Alert), "The end of all");
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Another_story_is_celebrated_after_a_restart_too_until_the_player_has_seen_it()
    {
        using (var game = new GameUnderTest())
        {
            Enter(game);
            var lamplighter = GlobalQuestManager.Instance.GetQuestline("lamplighter")!;
            lamplighter.Accept();
            lamplighter.Finish();
            SaveFacade.Instance.Save();
        }
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Questline.Finish"), "Its end");
            InterfaceController.Instance.CloseAllWindows();
            Assert.False(SaveFacade.Quests.GetQuestLine("quest_lines/lamplighter")!.IsEndUnseen);
            Assert.Empty(game.Faults);
        }
    }

    [Fact]
    public void A_chapter_that_has_gone_on_shows_it_after_a_restart_too()
    {
        using (var game = new GameUnderTest())
        {
            Enter(game);
            Story.GetActiveQuest().Finish();
            SaveFacade.Instance.Save();
        }
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            game.Until(
                static () =>
                {
                    InterfaceController.Instance.CloseAllWindows();
                    return Game.Current.Scenes.Find<MainLineProgressUIButton>() is not null;
                },
                "The progress");
            game.Until(static () => SaveFacade.Quests.GetQuestLine(Story.Name)!.UnseenQuests == 0, "Its end");
            Assert.Empty(game.Faults);
        }
    }

    /// <summary>The side questline takes place here.</summary>
    [Fact]
    public void A_journey_through_this_place_opens_its_quest_and_from_elsewhere_a_task_leads_back_to_its_thing()
    {
        using var game = new GameUnderTest();
        Enter(game);
        var line = new GallerySideLine();
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(line);
        line.Accept();
        InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Progress.Create(line, "location/grandfather"));
        game.Until(static () => GameUnderTest.Find("Progress/Page/Go") is not null, "The journey");
        game.Step(60);
        GameUnderTest.Find("Progress/Page/Go")!.Press();
        game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Quests.Quest"), "The quest");
        Assert.False(LoadLocationCommand.IsPending());

        InterfaceController.Instance.CloseAllWindows();
        LoadLocationCommand.CreateAndExecute("greenhouse");
        game.EnterPlace();
        var task = line.GetActiveQuests()[0].TaskList!.First(static task => task.Config.GetTarget() is not null);
        GlobalQuestManager.Instance.FocusOnTaskTarget(task.Config);
        game.Until(static () => ObjectScene.IsSceneLoading, "The way back");
        game.EnterPlace();
        game.Until(
            static () =>
            {
                GameUnderTest.Find("Skip")?.Press();
                InterfaceController.Instance.CloseAllWindows();
                return PointingHand.IsPointing;
            },
            "The hand at the thing");
        Assert.Equal("location/grandfather", ObjectScene.GetCurrentLocationName());
    }

    /// <summary>A cauldron stands elsewhere, too, and makes other things there.</summary>
    [Theory]
    [InlineData("quests/grandfather/quest_4")]
    [InlineData("quests/grandfather/quest_7")]
    public void A_task_about_what_stands_in_several_places_leads_to_the_place_of_its_quest(string quest)
    {
        using var game = new GameUnderTest();
        Enter(game);
        while (Story.GetActiveQuest().Name != quest)
            Story.GetActiveQuest().Finish();
        LoadLocationCommand.CreateAndExecute("greenhouse");
        game.EnterPlace();
        var task = Story.GetActiveQuest().TaskList!.First(static task => task.Config.GetTarget()?.Item?.StartsWith("objects/grandfather/", StringComparison.Ordinal) != true);
        GlobalQuestManager.Instance.FocusOnTaskTarget(task.Config);
        game.Until(static () => ObjectScene.IsSceneLoading, "The way home");
        Assert.Empty(game.Faults);
    }

    /// <summary>Some count on their quest, others in a variable of the place.</summary>
    [Fact]
    public void A_task_tells_how_often_scripts_have_counted_it()
    {
        using var game = new GameUnderTest();
        Enter(game);
        var daily = GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.DailyQuestLine)[0];
        daily.StartQuest("quests/daily/quest_1");
        var scratch = GlobalQuestManager.Instance.FindQuest("quests/daily/quest_1")!;
        scratch.TaskList![0].IncrementScriptCount();
        Assert.Equal(["Scratch the cat three times 1/3", "Empty the mailbox", "Win a level"], Read(scratch));
        SaveFacade.Locations.GetOrCreateLocation("location/greenhouse").VarsMap["decor"] = 2;
        var decorate = new ObjectQuest(new TokenQuest { Item = "quests/greenhouse/quest_3" }, GlobalQuestManager.Instance.GetQuestline("greenhouse")!.QuestLine);
        decorate.Run();
        Assert.Equal("Decorate three more things 2/3", Read(decorate)[2]);
        Assert.Empty(game.Faults);

        string[] Read(ObjectQuest quest)
        {
            InterfaceController.Instance.CloseAllWindows();
            InterfaceController.Instance.ShowWindow(UI.Setup.Quests.Quest.Create(quest, null, null));
            game.Until(static () => GameUnderTest.Find("Task/Row/Go") is not null, "The tasks");
            return [.. Game.Current.Scenes.FindAll<QuestsItem>().OrderBy(static row => row.DataIndex).Select(static row => row.Owner.GetAllInChildren<Text>()[0].Value)];
        }
    }

    /// <summary>The play waits for the stage.</summary>
    [Fact]
    public void Only_tasks_that_can_be_done_now_have_a_way_to_them_and_what_is_not_ready_there_tells_how_long_it_takes()
    {
        using var game = new GameUnderTest();
        Enter(game);
        var theatre = new ObjectQuest(new TokenQuest { Item = "quests/ml_1_08_dramatist/quest_7" }, GlobalQuestManager.Instance.GetQuestline("ml_1_08_dramatist")!.QuestLine);
        theatre.Run();
        InterfaceController.Instance.ShowWindow(UI.Setup.Quests.Quest.Create(theatre, null, null));
        game.Until(static () => GameUnderTest.Find("Task/Row/Go") is not null, "The tasks");
        Assert.Equal(2, Game.Current.Scenes.FindAll<Button>().Count(static button => button.IsNamed("Task/Row/Go")));
        InterfaceController.Instance.CloseAllWindows();

        var mailbox = ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/mailbox")!;
        mailbox.ChangeState("repaired");
        Assert.Null(Game.Current.Scenes.Find<TimerBubble>());
        PointingHand.LeadTo(mailbox);
        Assert.NotNull(Game.Current.Scenes.Find<TimerBubble>());
        Assert.Empty(game.Faults);
    }

    /// <summary>The stage changes with the click that opens its repair.</summary>
    [Fact]
    public void Whoever_only_looks_at_what_the_stage_needs_has_made_no_curtain()
    {
        using var game = new GameUnderTest();
        Enter(game);
        LoadLocationCommand.CreateAndExecute("ml_1_08_dramatist");
        game.EnterPlace();
        var theatre = new ObjectQuest(new TokenQuest { Item = "quests/ml_1_08_dramatist/quest_7" }, GlobalQuestManager.Instance.GetQuestline("ml_1_08_dramatist")!.QuestLine);
        theatre.Run();
        ObjectScene.CurrentLocation!.Objects.FindByName("objects/ml_1_08_dramatist/stage")!.ChangeState("finish");
        Assert.False(theatre.TaskList![0].IsComplete);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_task_leads_to_things_that_come_only_when_its_window_has_closed()
    {
        using var game = new GameUnderTest();
        Enter(game);
        var stars = GlobalQuestManager.Instance.GetQuestline("starfall")!;
        stars.Accept();
        GlobalQuestManager.Instance.FocusOnTaskTarget(stars.GetActiveQuest().FindNextTask()!.Config);
        game.Until(static () => PointingHand.IsPointing, "The way to the stars");

        // Who plays a level meanwhile isn't led there for ever: nothing else would come up any more.
        var level = new M3Level("1", "1");
        game.Play(level);
        level.Terminate();
        game.AwaitWayBack();
        Assert.False(PointingHand.IsPointing);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_arrow_towards_a_thing_lies_neither_under_a_button_nor_over_a_price_or_sign()
    {
        using var game = new GameUnderTest();
        Enter(game);
        game.Step(60);
        var thing = GlobalQuestManager.FindTaskAim(Story.GetActiveQuest().FindNextTask()!.Config)!;
        // To the right, as low as the play button.
        Look(new(-1, 0.8f));
        Assert.True(GameUnderTest.Find("Pointer")!.IsInReach);
        // Its place is at the lower edge of the view, and the thing itself above that.
        Look(new(0, 1));
        float height = GameUnderTest.Find("Pointer")!.Owner.Position.Y;
        var other = new SceneObject("Other") { LocalPosition = CameraController.Instance!.Camera.Owner.Position - new Vector3(0, CameraController.Instance.Camera.HalfHeight / 2, 0) };
        InterfaceController.CreateBubble(UI.Setup.Bubbles.TipBubble.Create(default, new TokenLibObject("gift", ""), "buy", 0, 0, "common"))!.ShowOnObject(other);
        game.Step(120);
        Assert.True(GameUnderTest.Find("Pointer")!.Owner.Position.Y > height);
        LocationNeighbours.Bubbles.ShowPrice(thing);
        game.Step(2);
        Assert.Null(GameUnderTest.Find("Pointer"));

        void Look(Vector2 fromThing)
        {
            var view = CameraController.Instance!;
            view.SetCameraPositionImmediately(thing.SceneObject!.Position.AsVector2() + fromThing * new Vector2(view.Camera.Aspect, 1) * view.Camera.HalfHeight);
            game.Step(2);
        }
    }

    /// <summary>It was over before the game began.</summary>
    [Fact]
    public void The_end_of_a_daily_quest_is_told_in_the_place()
    {
        using (var game = new GameUnderTest())
        {
            Enter(game);
            while (GlobalQuestManager.Instance.GetActiveQuests(QuestLineTypeEnum.DailyQuestLine).Count == 0)
            {
                Story.GetActiveQuest().Finish();
                game.Step();
            }
            SaveFacade.DailyQuests.LastQuestStartTime -= 2 * TokenQuestLine.SecondsOfDay;
            SaveFacade.Instance.Save();
        }
        using (var game = new GameUnderTest())
        {
            Assert.IsType<QuestWindows>(QuestNeighbours.Windows);
            game.EnterPlace();
            game.Until(
                static () =>
                {
                    bool isTold = InterfaceController.Instance.IsWindowSetuped<UI.Setup.Message.DailyQuestExpired>();
                    // It waits until nothing else is open.
                    if (!isTold)
                        InterfaceController.Instance.CloseAllWindows();
                    return isTold;
                },
                "The word about the day");
            Assert.Empty(game.Faults);
        }
    }

    [Fact]
    public void Neither_a_level_nor_a_word_about_the_last_one_comes_before_the_scene_of_a_quest_that_it_has_completed()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var level = new M3Level("1", "1");
        game.Play(level);
        var quest = Story.GetActiveQuest();
        quest.Finish();
        level.Terminate();
        M3ResultReaction.Instance.M3LevelComplete(level.Name, isWin: false);
        game.AwaitWayBack();
        for (int frame = 0; frame < 60; frame++)
        {
            M3LevelController.StartCurrentM3Level();
            game.Step();
        }
        bool isLossTold = false;
        game.Until(
            () =>
            {
                isLossTold |= JConfigM3Reactions.Instance.LosePhrases.Exists(static phrase =>
                    TalkAsyncController.Instance.IsTalkKnown(LocationController.Current!.Avatar.GetAvatarObject()!, phrase));
                return SaveFacade.Quests.GetQuest(quest.Name)!.IsRewardShown;
            },
            "The reward");
        Assert.False(isLossTold);
        Assert.Equal((TypeScene.location, null), (ObjectScene.CurrentSceneType, GameUnderTest.Find("LevelStart")));
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(QuestLineTypeEnum.SideQuestLine, false, "Questline.Start")]
    [InlineData(QuestLineTypeEnum.SideQuestLine, true, "Quests.Quest")]
    [InlineData(QuestLineTypeEnum.SpecialQuestLine, false, "Questline.Start")]
    [InlineData(QuestLineTypeEnum.SpecialQuestLine, true, "Quests.Quest")]
    public void A_questline_beside_the_story_is_offered_and_has_a_button_where_it_takes_place(QuestLineTypeEnum type, bool isAccepted, string window)
    {
        using var game = new GameUnderTest();
        Enter(game);
        var line = new GallerySideLine(type);
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(line);
        line.SetAvailable();
        UIAutoShowWindowsController.Instance.NeedToShowQuestlinesNavigation();
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
        game.Until(static () => InterfaceController.Instance.IsTopActiveWindow("Questline.Navigation"), "The offer");
        InterfaceController.Instance.CloseAllWindows();
        if (isAccepted)
            line.Accept();
        UIQuestlineController.Instance.UpdateBar();
        game.Step(60);
        Assert.Single(Game.Current.Scenes.FindAll<UIPanelQuestLineItem>(), item => item.QuestLine == line.Name && item.Owner.ActiveInTree).Click();
        Assert.True(InterfaceController.Instance.IsTopActiveWindow(window));
    }

    /// <summary>The list would hide where the hand points.</summary>
    [Fact]
    public void The_first_task_of_a_special_story_leads_from_the_list_of_all_into_the_place()
    {
        using var game = new GameUnderTest();
        Enter(game);
        game.Step(60);
        InterfaceController.Instance.CloseAllWindows();
        var line = new GallerySideLine(QuestLineTypeEnum.SpecialQuestLine);
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(line);
        line.SetAvailable();
        InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
        game.TapInTurn("Card/Frame", "Start/Page/Go", "Task/Row/Go");
        game.Until(static () => PointingHand.IsPointing, "The hand at the thing");
        game.Step(60);
        Assert.False(InterfaceController.Instance.HasActiveWindows);
        Assert.Empty(game.Faults);
    }

    /// <summary>Crystals and coins, say, arrive without an event: a quest that waits for it would never end.</summary>
    [Fact]
    public void What_daily_quests_want_the_player_to_win_is_counted()
    {
        using var game = new GameUnderTest();
        Enter(game);
        var told = new List<string?>();
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.ResourceGained)).AddListener((_, item, _, _) => told.Add(item));
        string?[] wanted =
        [
            .. GlobalQuestManager.Instance.FindQuestLine("quest_lines/daily")!.QuestLine.DailyLists.SelectMany(static list => list.Quests).SelectMany(static quest => JConfigQuest.Find(quest)!.TaskList)
                .SelectMany(static task => task.EventList).OfType<TokenActivationEvent>()
                .Where(static condition => condition.IsEvent(EventEnum.ResourceGained)).Select(static condition => condition.Item),
        ];
        foreach (string? item in wanted)
            PortfolioManager.Instance.AddItemWithoutDrop(item, 1, ItemTypeEnum.PRIZE);
        Assert.NotEmpty(wanted);
        Assert.Equal(wanted, told);
    }

    /// <summary>Of all the talks between quests only the last one is still to come.</summary>
    private static void Enter(GameUnderTest game)
    {
        game.EnterPlace();
        for (int talk = 2; talk < 9; talk++)
            SaveFacade.Locations.GetOrCreateLocation(ObjectScene.GetCurrentLocationName()).VarsMap[$"talk_{talk}"] = 1;
    }
}
