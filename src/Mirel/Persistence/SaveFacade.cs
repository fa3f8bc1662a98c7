using Kernova.Saves;

namespace Mirel.Persistence;

/// <summary>The player's save: every feature keeps its part in one of the entries here.</summary>
public sealed class SaveFacade : AbstractSaveFacade<IMirelEntry, SaveFacade>
{
    private readonly OffersEntry _offers;
    private readonly StatsEntry _stats;
    private readonly DailyQuestsEntry _dailyQuests;
    private readonly MiniEventsEntry _miniEvents;
    private readonly AbtestEntry _abTests;
    private readonly QuestEntry _quests;
    private readonly MachinesEntry _machines;
    private readonly RecipesEntry _recipes;
    private readonly InventoryEntry _inventory;
    private readonly MiscInfoEntry _miscInfo;
    private readonly DailyBonusEntry _dailyBonus;
    private readonly UserInfoEntry _userInfo;
    private readonly LocationEntry _locations;
    private readonly FriendsEntry _friends;
    private readonly TutorialsEntry _tutorials;
    private readonly Match3Entry _match3;
    private readonly CachedMatch3LevelEntry _cachedM3Level;
    private readonly LuckyWheelEntry _luckyWheel;
    private readonly AbilitiesEntry _abilities;
    private readonly CollectionScenesEntry _collectionScenes;
    private readonly ChestsEntry _chests;

    public SaveFacade(
        ISaver saver,
        FileSavePaths paths,
        ILogger logger,
        SignalBus signalBus,
        OffersEntry offers,
        StatsEntry stats,
        DailyQuestsEntry dailyQuests,
        MiniEventsEntry miniEvents,
        AbtestEntry abTests,
        QuestEntry quests,
        MachinesEntry machines,
        RecipesEntry recipes,
        InventoryEntry inventory,
        MiscInfoEntry miscInfo,
        DailyBonusEntry dailyBonus,
        UserInfoEntry userInfo,
        LocationEntry locations,
        FriendsEntry friends,
        TutorialsEntry tutorials,
        Match3Entry match3,
        CachedMatch3LevelEntry cachedM3Level,
        LuckyWheelEntry luckyWheel,
        AbilitiesEntry abilities,
        CollectionScenesEntry collectionScenes,
        ChestsEntry chests) : base(saver, paths, logger, signalBus)
    {
        _offers = AddEntry(offers);
        _stats = AddEntry(stats);
        _dailyQuests = AddEntry(dailyQuests);
        _miniEvents = AddEntry(miniEvents);
        _abTests = AddEntry(abTests);
        _quests = AddEntry(quests);
        _machines = AddEntry(machines);
        _recipes = AddEntry(recipes);
        _inventory = AddEntry(inventory);
        _miscInfo = AddEntry(miscInfo);
        _dailyBonus = AddEntry(dailyBonus);
        _userInfo = AddEntry(userInfo);
        _locations = AddEntry(locations);
        _friends = AddEntry(friends);
        _tutorials = AddEntry(tutorials);
        _match3 = AddEntry(match3);
        _cachedM3Level = AddEntry(cachedM3Level);
        _luckyWheel = AddEntry(luckyWheel);
        _abilities = AddEntry(abilities);
        _collectionScenes = AddEntry(collectionScenes);
        _chests = AddEntry(chests);
        Saved += _locations.ClearCache;
    }

    public static OffersEntry Offers => Instance._offers;

    public static StatsEntry Stats => Instance._stats;

    public static DailyQuestsEntry DailyQuests => Instance._dailyQuests;

    public static MiniEventsEntry MiniEvents => Instance._miniEvents;

    public static AbtestEntry AbTests => Instance._abTests;

    public static QuestEntry Quests => Instance._quests;

    public static MachinesEntry Machines => Instance._machines;

    public static RecipesEntry Recipes => Instance._recipes;

    public static InventoryEntry Inventory => Instance._inventory;

    public static MiscInfoEntry MiscInfo => Instance._miscInfo;

    public static DailyBonusEntry DailyBonus => Instance._dailyBonus;

    public static UserInfoEntry UserInfo => Instance._userInfo;

    public static LocationEntry Locations => Instance._locations;

    public static FriendsEntry Friends => Instance._friends;

    public static TutorialsEntry Tutorials => Instance._tutorials;

    public static Match3Entry Match3 => Instance._match3;

    public static CachedMatch3LevelEntry CachedM3Level => Instance._cachedM3Level;

    public static LuckyWheelEntry LuckyWheel => Instance._luckyWheel;

    public static AbilitiesEntry Abilities => Instance._abilities;

    public static CollectionScenesEntry CollectionScenes => Instance._collectionScenes;

    public static ChestsEntry Chests => Instance._chests;

    public override int? KnownCopy { get => _miscInfo.MiscInfo.KnownCopy; set => _miscInfo.MiscInfo.KnownCopy = value; }

    /// <summary>This run began without a save.</summary>
    public static bool IsFirstGameSession => SaveSessionInfo.IsFirstSession;

    public static bool IsHasAnyProgress => Quests.QuestLines.Count > 0;

    protected override void StampSave()
    {
        _userInfo.Stamp();
        _userInfo.Write();
    }

    protected override int GetLoadedTimeStamp() => _userInfo.Timestamp ?? 0;

    protected override string GetUserId() => _userInfo.PersonId ?? "";

    protected override string GetUserEmail() => _userInfo.Email ?? "";
}
