using Kernova.Saves;
using Match3;
using Mirel.Debuggers;

namespace Mirel.Persistence;

/// <summary>
/// The player's save: every feature keeps its part in one of the entries here. They are loaded and written in this order, and a new
/// one is a line.
/// </summary>
public sealed class SaveFacade : AbstractSaveFacade<IMirelEntry, SaveFacade>
{
    private readonly Dictionary<Type, IMirelEntry> _entries = [];

    public SaveFacade(ISaver saver, FileSavePaths paths, ILogger logger, SignalBus signalBus, IEnumerable<IMirelEntry> entries)
        : base(saver, paths, logger, signalBus)
    {
        foreach (var entry in entries)
            _entries.Add(entry.GetType(), AddEntry(entry));
        Saved += Locations.ClearCache;
    }

    public static OffersEntry Offers => Get<OffersEntry>();

    public static StatsEntry Stats => Get<StatsEntry>();

    public static DailyQuestsEntry DailyQuests => Get<DailyQuestsEntry>();

    public static MiniEventsEntry MiniEvents => Get<MiniEventsEntry>();

    public static AbtestEntry AbTests => Get<AbtestEntry>();

    public static QuestEntry Quests => Get<QuestEntry>();

    public static MachinesEntry Machines => Get<MachinesEntry>();

    public static RecipesEntry Recipes => Get<RecipesEntry>();

    public static InventoryEntry Inventory => Get<InventoryEntry>();

    public static MiscInfoEntry MiscInfo => Get<MiscInfoEntry>();

    public static DailyBonusEntry DailyBonus => Get<DailyBonusEntry>();

    public static UserInfoEntry UserInfo => Get<UserInfoEntry>();

    public static LocationEntry Locations => Get<LocationEntry>();

    public static FriendsEntry Friends => Get<FriendsEntry>();

    public static TutorialsEntry Tutorials => Get<TutorialsEntry>();

    public static Match3Entry Match3 => Get<Match3Entry>();

    public static CachedMatch3LevelEntry CachedM3Level => Get<CachedMatch3LevelEntry>();

    public static LuckyWheelEntry LuckyWheel => Get<LuckyWheelEntry>();

    public static AbilitiesEntry Abilities => Get<AbilitiesEntry>();

    public static CollectionScenesEntry CollectionScenes => Get<CollectionScenesEntry>();

    public static ChestsEntry Chests => Get<ChestsEntry>();

    public override int? KnownCopy { get => MiscInfo.MiscInfo.KnownCopy; set => MiscInfo.MiscInfo.KnownCopy = value; }

    /// <summary>This run began without a save.</summary>
    public static bool IsFirstGameSession => SaveSessionInfo.IsFirstSession;

    public static bool IsHasAnyProgress => Quests.QuestLines.Count > 0;

    public override void LoadEntries()
    {
        base.LoadEntries();
        // Testers have a time of their own.
        GameplayDebugger.RestoreTimeShift();
        foreach (var entry in _entries.Values.OfType<ILastingEntry>())
            entry.PassTime(LoadedTimeStamp);
    }

    protected override void StampSave()
    {
        UserInfo.Stamp();
        UserInfo.Write();
    }

    protected override int GetLoadedTimeStamp() => UserInfo.Timestamp ?? 0;

    protected override string GetUserId() => UserInfo.PersonId ?? "";

    protected override string GetUserEmail() => UserInfo.Email ?? "";

    private static T Get<T>() where T : IMirelEntry => (T)Instance._entries[typeof(T)];
}
