using Chests;
using Kernova.Google;
using Match3.Windows;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Quests.Ui;
using Offers;
using Scripts.Scripting;
using UI;
using UI.Drop;

namespace Mirel.App;

/// <summary>
/// Who answers whom. A feature asks others through its "…Neighbours" and knows nobody by name; here they are introduced, each as
/// soon as it can answer. Besides, <see cref="InteractionController"/>, the display of a level and whatever stands in for
/// somebody else introduce themselves while they are on screen.
/// </summary>
public static class Introductions
{
    /// <summary>Before the first step of the start.</summary>
    public static void Begin()
    {
        var place = new CurrentPlace();
        InterfaceNeighbours.Course = new GameCourse();
        InterfaceNeighbours.Tracking = new GameTracking();
        EventNeighbours.Place = place;
        EconomyNeighbours.Place = place;
        EconomyNeighbours.Drops = new WorldDrops();

        var level = new LevelInterface();
        InterfaceNeighbours.Match3 = level;
        EventNeighbours.Level = level;
        LevelNeighbours.Stages = MultitaskSessions.Instance;
        LevelNeighbours.Bonuses = new LevelBonuses();

        IntroducePlaces();
    }

    /// <summary>What makes the objects of places live.</summary>
    public static void IntroducePlaces()
    {
        var bubbles = new ObjectBubbles();
        LocationNeighbours.Modifiers = new StateModifiers();
        LocationNeighbours.Bubbles = bubbles;
        LocationNeighbours.Energy = new RevealEnergyByAvatar(bubbles);
        LocationNeighbours.Crafting = new ObjectCrafting();
        LevelNeighbours.Reactions = M3ResultReaction.Instance;
    }

    /// <summary>As soon as windows can open.</summary>
    public static void IntroduceWindows()
    {
        var quests = new QuestWindows();
        QuestNeighbours.Windows = quests;
        ScriptingNeighbours.Windows = quests;
        ShopNeighbours.Windows = new ShopWindows();
    }

    /// <summary>As soon as there are services.</summary>
    public static void IntroduceServices(IServiceProvider services)
    {
        InterfaceNeighbours.Support = new HelpDesk();
        InterfaceNeighbours.Networks = new PlayerNetworks();
        EventNeighbours.Statistics = new StatisticsForConditions();
        EventNeighbours.Scripts = new ScriptConditions();
        if (services.GetService<GooglePlatform>() is { } games)
            EventNeighbours.Achievements = games;
        LocationNeighbours.Scripts = services.GetRequiredService<LocationScripts>();
    }

    /// <summary>Before the player's story goes on.</summary>
    public static void IntroduceQuests()
    {
        var quests = GlobalQuestManager.Instance;
        TravelNeighbours.Course = quests;
        EventNeighbours.Questlines = quests;
        EconomyNeighbours.Quests = quests;
        LocationNeighbours.Quests = quests;
        LevelNeighbours.Quests = new StageQuests();
        QuestNeighbours.Panels = QuestLineVisualStateController.Instance;
    }

    /// <summary>Before the first offer begins.</summary>
    public static void IntroduceOffers()
    {
        var offers = OffersModel.Instance;
        EventNeighbours.Offers = offers;
        EconomyNeighbours.Buffs = offers.BuffOffers;
        EconomyNeighbours.Products = new StoreProducts();
        EconomyNeighbours.Chests = ChestsManager.Instance;

        var bank = new ShopBank();
        InterfaceNeighbours.Bank = bank;
        CraftingNeighbours.Packs = bank;
    }

    /// <summary>With the main bar.</summary>
    public static void IntroduceInterface()
    {
        InterfaceNeighbours.Questlines = UIQuestlineController.Instance;
        InterfaceNeighbours.PlayButton = UIMatch3StartButtonController.Instance;
        InterfaceNeighbours.Cauldron = UICauldronController.Instance;
        InterfaceNeighbours.News = UIAutoShowWindowsController.Instance;
        InterfaceNeighbours.Changes = new ChangeNotices();
        EconomyNeighbours.Purchases = new PurchaseNotice();
        LevelNeighbours.MagicScroll = UIMagicScrollController.Instance;
        if (InterfaceController.Instance.Owner.GetInChildren<CauldronHighlight>() is { } highlight)
            ScriptingNeighbours.Highlight = highlight;
    }
}
