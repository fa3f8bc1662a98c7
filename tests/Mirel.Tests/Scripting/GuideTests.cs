using Kernova.UI;
using Mirel.App;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Tests.App;
using Mirel.Tutorial;

namespace Mirel.Tests.Scripting;

/// <summary>A new player in the first place.</summary>
public sealed class GuideTests : IDisposable
{
    public GuideTests() => Dispose();

    public void Dispose()
    {
        if (!Directory.Exists(Engine.Storage.DataFolder))
            return;
        foreach (string file in Directory.GetFiles(Engine.Storage.DataFolder, "save*"))
            File.Delete(file);
    }

    [Fact]
    public void A_player_who_leaves_the_first_scene_can_play_and_is_led_on_from_one_thing_to_the_next()
    {
        using var game = new GameUnderTest();
        game.EnterPlace(isGreeted: true);
        game.Until(static () => Neighbours.World.HasWorldInteractionOccupants, "The first scene");
        LoadLocationCommand.CreateAndExecute("grandfather");
        game.EnterPlace(isGreeted: true);
        Assert.False(Neighbours.World.HasWorldInteractionOccupants);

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
        game.Step(120);
        Assert.True(InterfaceController.Instance.UIQueue.IsIdle);
        Assert.Empty(game.Faults);
    }
}
