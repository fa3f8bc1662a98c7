using Mirel.Tests.Ui;

namespace Mirel.Tests.Crafting;

/// <summary>The grandfather's place, or another one, with the game's own windows, and a player with some of everything.</summary>
internal sealed class CraftingPlace : IDisposable
{
    private static string _name = "";

    public static readonly string[] Found = ["wood", "iron", "cloth", "herb", "glass", "stone"];

    private readonly InterfaceUnderTest _interface;

    public CraftingPlace(string name = "grandfather")
    {
        _name = name;
        SavedGames.Delete();
        // Its conditions, once met, stay so.
        JConfigCauldronUI.Reset();
        _interface = new InterfaceUnderTest();
        var place = new CurrentPlace();
        (EconomyNeighbours.Place, global::Events.EventNeighbours.Place) = (place, place);
        (LocationNeighbours.Crafting, LocationNeighbours.Modifiers) = (new ObjectCrafting(), new StateModifiers());
        SaveFacade.Instance.CreateEmptySave();
        // There are no discounts before.
        SaveFacade.Quests.ForceCompleteQuestLine("quest_lines/grandfather");
        foreach (string item in Found)
            Give(item, 4);
        Open();
    }

    public static PortfolioManager Portfolio => PortfolioManager.Instance;

    public List<string> Faults => _interface.Faults;

    private static LocationController Location => LocationController.Current!;

    public static string Id(string item) => $"craft_items/{_name}/{item}";

    public static int Count(string item) => Portfolio.ItemsCount(Id(item));

    public static void Give(string item, int count) => Portfolio.AddItemWithoutDrop(Id(item), count, ItemTypeEnum.GRIND);

    public static LocationObject Find(string name) => Location.Objects.FindByName($"objects/{_name}/{name}")!;

    /// <summary>The player leaves and comes back, as after a restart.</summary>
    public void Reopen()
    {
        InterfaceUnderTest.Windows.CloseAllWindows();
        Location.DestroyLocation();
        Step(0.1f);
        Open();
    }

    public void Use(string name)
    {
        Find(name).StartInteraction(null);
        Step(1);
    }

    /// <summary>Presses what lies below an object of this name, if the player can.</summary>
    public static void Press(string name) => ScreenButtons.All.LastOrDefault(button => button.IsNamed(name))?.Press();

    public void Step(float seconds) => _interface.Step(0.05f, (int)(seconds / 0.05f));

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        Location.DestroyLocation();
        _interface.Dispose();
        LocationNeighbours.Reset();
        EconomyNeighbours.Reset();
        global::Events.EventNeighbours.Reset();
    }

    private static void Open()
    {
        var location = LocationScene.Build("location/" + _name);
        ObjectScene.CurrentLocation = location;
        location.Setup("location/" + _name);
        LocationScene.Arrange(location);
    }
}
