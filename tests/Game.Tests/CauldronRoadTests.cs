using Match3.Infrastructure;
using UI.Setup.Craft;

namespace Mirel.Tests.App;

/// <summary>To the cauldron and back, in the whole game.</summary>
public sealed class CauldronRoadTests : IDisposable
{
    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void Who_wants_to_go_back_before_the_cauldron_stands_is_not_kept()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        bool isBack = false;
        LocationCraftAnimationProcessor.Instance.ShowAnimated(() => isBack = true);
        game.Step(20);
        Input.Press(Key.Escape);
        Input.Release(Key.Escape);
        game.Until(() => isBack || InterfaceController.Instance.IsWindowSetuped<LocationCraft>(), "The way back");
        Assert.Equal((true, true, true), (isBack, InterfaceController.Instance.IsMainUIActive, InterfaceNeighbours.World.IsWorldInteractionEnabled));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Who_wants_the_cauldron_again_while_it_still_leaves_gets_it()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Game.Current.Scenes.Find<UI.CauldronUIButton>()!.SetAvailable(true);
        LocationCraftAnimationProcessor.Instance.ShowAnimated(null);
        game.Until(IsOpen, "The cauldron");
        InterfaceController.Instance.CloseWindow<LocationCraft>();
        game.Step(40);
        game.Tap("CauldronButton");
        Assert.False(IsOpen());
        game.Until(IsOpen, "The cauldron once more");
        Assert.Empty(game.Faults);

        static bool IsOpen() => InterfaceController.Instance.IsWindowSetuped<LocationCraft>();
    }

    [Fact]
    public void No_scene_begins_over_a_level_into_which_somebody_has_gone_straight_from_the_cauldron()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        bool isBack = false;
        LocationCraftAnimationProcessor.Instance.ShowAnimated(() => isBack = true);
        game.Until(static () => InterfaceController.Instance.IsWindowSetuped<LocationCraft>(), "The cauldron");
        InterfaceController.Instance.CloseWindow<LocationCraft>();
        game.Play(new M3Level("1", "1"));
        game.Until(() => isBack, "The end of the visit");
        GlobalQuestManager.Instance.FindQuest("quests/grandfather/quest_1")!.Finish();
        game.Step(60);
        Assert.False(ObjectScene.IsTellingStory);
        Assert.Empty(game.Faults);
    }
}
