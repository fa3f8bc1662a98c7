using System.Numerics;
using UI;

namespace Mirel.Tests.App;

/// <summary>What a repair leads to, in the whole game.</summary>
public sealed class RepairRoadTests : IDisposable
{
    private static LocationObject Garland => ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/garland")!;

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void Whoever_lacks_crystals_for_the_fairy_lights_gets_them_on_the_way()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        PortfolioManager.Instance.SpendResource(PortfolioManager.RESOURCES_CRYSTAL, PortfolioManager.Instance.CrystalsCount);
        Garland.ChangeState("repair");
        game.TapInTurn("BuyAll/PriceButton", "NotEnoughCrystals/Whole/Panel/Buttons/Ok");
        game.Until(static () => Game.Current.Scenes.FindAll<BankCell>().Exists(static cell => cell.Token?.LotId == "three"), "The bank");
        Game.Current.Scenes.FindAll<BankCell>().Find(static cell => cell.Token?.LotId == "three")!.BuyItem();
        game.TapInTurn("Yes/TextButton");
        game.Until(static () => GameUnderTest.Find("RepairWindow/Whole/Go") is { IsInReach: true, Interactable: true }, "The repair");
        game.Step(60);
        game.Tap("RepairWindow/Whole/Go");
        game.Until(static () => Garland.StateName == "hung", "The lights");
        Assert.Equal(0, PortfolioManager.Instance.CrystalsCount);
        Assert.Empty(game.Faults);
    }

    /// <summary>The boat needs a level.</summary>
    [Fact]
    public void Who_loses_the_last_life_for_a_repair_is_asked_about_new_ones_before_the_repair_comes_back()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        while (PortfolioManager.Instance.LivesAmount > 1)
            PortfolioManager.Instance.SpendLife();
        ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/boat")!.ChangeState("repair");
        game.TapInTurn("Third/MakeAlone/TextButton");
        game.PlayOfferedLevel();
        GameUnderTest.EndLevel(isWin: false);
        game.TapInTurn("LevelLives/Whole/Close");
        game.Until(static () => GameUnderTest.Find("RepairWindow/Whole/Close") is not null, "The repair");
        Assert.Empty(game.Faults);
    }

    /// <summary>The way to a level beside it leads nowhere until the scene is over.</summary>
    [Fact]
    public void A_price_that_the_player_has_opened_gives_way_to_a_scene()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        PortfolioManager.Instance.RemoveItemFromInventory(PortfolioManager.RESOURCES_ENERGY, PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY));
        Touch("junk");
        game.Step(60);
        Assert.True(IsOffered());
        GlobalQuestManager.Instance.GetActiveQuest()!.Finish();
        ObjectScene.LetStoryGoFirst();
        game.Step(60);
        Assert.Equal((true, false), (ObjectScene.IsTellingStory, IsOffered()));
        Assert.Empty(game.Faults);

        static bool IsOffered() => GameUnderTest.Find("Lack/Back/Play") is { Owner.WorldScale.X: > 0 };
    }

    /// <summary>Robin stands below Grandpa's lamp, which takes a new one.</summary>
    [Fact]
    public void No_price_shows_behind_what_the_avatar_thinks_of()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Touch("door-lamp");
        game.Step(60);
        Assert.Contains(Prices(), static price => price.IsSeen);
        Touch("door-lamp");
        game.Until(static () => Game.Current.Scenes.Find<IngredientsLackBubble>() is not null, "The thought");
        game.Step(60);
        var thought = Game.Current.Scenes.Find<IngredientsLackBubble>()!.Place;
        Assert.DoesNotContain(Prices(), price => price.IsSeen && price.Place.Overlaps(thought));
        Assert.Empty(game.Faults);

        static List<EnergyBubble> Prices() => Game.Current.Scenes.FindAll<EnergyBubble>();
    }

    /// <summary>Also when the game's window changes meanwhile.</summary>
    [Fact]
    public void What_is_repaired_stands_beside_the_window()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Garland.ChangeState("repair");
        game.Until(static () => GameUnderTest.Find("RepairWindow/Whole/Close") is not null, "The repair");
        foreach (var (width, height) in new[] { (1280, 720), (700, 1100), (1600, 700) })
        {
            Screen.Resize(width, height);
            game.Step(120);
            var thing = See(CameraController.Instance!.Camera, Garland.GetPictureBounds().Center);
            var page = GameUnderTest.Find("RepairWindow/Whole/Close")!.Owner.Parent!.Area!.WorldRect;
            var (min, max) = (See(InterfaceController.Instance.InterfaceCamera!, page.Min), See(InterfaceController.Instance.InterfaceCamera!, page.Max));
            Assert.True(thing.X > 0 && thing.Y > 0 && (thing.X < min.X || thing.Y < min.Y), $"{width} x {height}: {thing} behind {min} to {max}");
        }

        static Vector2 See(Camera camera, Vector2 place) => camera.WorldToViewport(new Vector3(place, 0)).AsVector2();
    }

    private static void Touch(string name)
    {
        var thing = ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/" + name)!;
        LocationController.Current!.Interactor.TryInteractWith(thing, new Vector3(thing.GetWorldCenter(), 0));
    }
}
