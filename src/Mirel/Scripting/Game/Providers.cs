/*
 * Answers what scripts ask about locations, inventory, quests and match-3 levels, and carries out
 * what they order there. The providers turn names from scripts into lookups in SaveFacade and
 * calls to the live managers and controllers. For quests the two sources stay apart: the methods
 * with "Cached" in their name read the save, the others ask GlobalQuestManager. Only the location
 * provider holds state, one adapter for the location on screen and a cache of those that are not.
 */
using GameCommands.KontagentCustomEvents;
using GameCore.Scripting;
using KontagentCustomEvents;

namespace Scripts.Scripting;

/// <summary>The locations of the game, on screen or not.</summary>
internal sealed class MirelLocatonProvider(LocationScripts scripts) : ILocationProvider
{
    /// <summary>
    /// One instance serves whichever location is on screen, because it looks up the current
    /// controller at each call.
    /// </summary>
    private readonly ScriptingCurrentLocation _current = new(scripts);

    /// <summary>Those that are not on screen, from the first time that a script has asked for them.</summary>
    private readonly Dictionary<string, ILocation> _cache = [];

    public string GetCurrentLocationName() => LocationController.Current?.Name ?? "";

    /// <summary>
    /// With "a" on screen, an unfilled name and "a" both give the live location, and "b" gives a
    /// cached one. With nothing on screen an unfilled name gives null.
    /// </summary>
    public ILocation? GetLocation(string? name)
    {
        string current = GetCurrentLocationName();
        if (current.Length > 0 && (!name.IsFilled() || name == current))
            return _current;
        if (!name.IsFilled())
            return null;
        // An unknown name is not cached, so it is looked up again next time. Keeping the created
        // location matters: CreateForName throws once the save holds the place, and the kept
        // object also carries the changes that scripts have made to it.
        if (!_cache.TryGetValue(name, out var location) && ScriptingCachedLocation.CreateForName(name) is { } created)
            _cache[name] = location = created;
        return location;
    }

    /// <summary>
    /// The next request for this name goes through CreateForName again, with its check of the save.
    /// </summary>
    public void DropCachedLocation(string name) => _cache.Remove(name);

    /// <summary>The location on screen gets its record with its first variable.</summary>
    public Dictionary<string, int>? GetVarsMapForLocaton(string? name)
    {
        // Any other location is only looked up: without a record in the save the result is null,
        // and SetInstruction and IncInstruction then write nothing.
        string current = GetCurrentLocationName();
        name = name.IsFilled() ? name : current;
        return name.IsFilled() && name == current
            ? SaveFacade.Locations.GetOrCreateLocation(name).VarsMap
            : SaveFacade.Locations.GetLocation(name)?.VarsMap;
    }
}

internal sealed class MirelInventoryProvider : IInvetoryProvider
{
    private const string SubSource = "0";

    public int GetNumObjects(string? name) => SaveFacade.Inventory.CountItem(name);

    public int GetNumObjectStartWith(string prefix) => FindItems(prefix).Sum(static item => item.Count);

    /// <summary>
    /// Null, not an empty list, when the player has no such item; GetObjectsStartWith keeps to the
    /// same rule.
    /// </summary>
    public IReadOnlyList<IInventoryObject>? GetObjects(string name)
    {
        if (SaveFacade.Inventory.GetItem(name) is not { } item)
            return null;
        item.Name = name;
        return [item];
    }

    public IReadOnlyList<IInventoryObject>? GetObjectsStartWith(string prefix) => FindItems(prefix) is { Count: > 0 } items ? items : null;

    public void AddObjects(string name, int count)
    {
        // A count below 1 is raised, so 0 still gives one item. Inventory and report both take the
        // amount from this reward, which keeps them equal.
        var prize = new TokenReward(name, int.Max(count, 1));
        PortfolioManager.Instance.AddItemToInventory(name, prize.Value, ItemTypeEnum.PRIZE);
        new TrackInventoryReceivePrizeListCommand<TokenReward>([prize], PrizeSourceType.Autofix, SubSource).Execute();
    }

    public void DeleteObjects(string name, int count)
    {
        // A count of 0 means all. With 5 held, 0 and 9 both take 5, and 2 takes 2; with none held
        // nothing is spent or reported.
        int held = GetNumObjects(name);
        if (held > 0)
            SpendItem(name, count == 0 || count > held ? held : count);
    }

    private void SpendItem(string name, int count)
    {
        // Currencies leave no record of what was taken.
        if (PortfolioManager.Instance.SpendResource(name, count))
            return;
        // Reached only when SpendResource has not taken the name as a currency. A null result goes
        // to the bug tracker, and the script runs on.
        if (PortfolioManager.Instance.RemoveItemFromInventory(name, count) is { } spent)
            new TrackInventorySpendCommand(spent, new PaymentSource("autofix", SubSource)).Execute();
        else
            BugTrack.NotifyError(BugData.Get(this).Add($"Autofix error: spent ({name}) is nil, Can't remove item from portfolio."));
    }

    private static List<TokenInventoryItem> FindItems(string prefix)
    {
        var items = new List<TokenInventoryItem>();
        foreach (var (name, item) in SaveFacade.Inventory.GetItemsByMask(prefix))
        {
            // The mask is not relied on to match beginnings only: a name that merely contains the
            // prefix further on is left out, as is one in other letter case.
            if (!name.StartsWith(prefix, StringComparison.Ordinal))
                continue;
            item.Name = name;
            items.Add(item);
        }
        return items;
    }
}

/// <summary>The player's progress, and the questlines that run.</summary>
internal sealed class MirelQuestProvider : IQuestProvider
{
    public ICachedQuestLine? GetCachedQuestLine(string name) => SaveFacade.Quests.GetQuestLine(name);

    public IReadOnlyList<ICachedQuestLine> GetCachedQuestLineStartWith(string prefix) => SaveFacade.Quests.GetQuestLineStartWith(prefix);

    public ICachedQuest? GetCachedQuest(string name) => SaveFacade.Quests.GetQuest(name);

    /// <summary>
    /// The prefix is compared with the quest's key inside its line, across the questlines in the
    /// save.
    /// </summary>
    public IReadOnlyList<ICachedQuest> GetCachedQuestsStartWith(string prefix) =>
    [
        .. from line in SaveFacade.Quests.GetQuestLines()
           from quest in line.Quests
           where quest.Key.StartsWith(prefix, StringComparison.Ordinal)
           select quest.Value,
    ];

    public IQuestLine? GetQuestLine(string name) => GlobalQuestManager.Instance.FindQuestLine(name);

    public IQuest? GetQuest(string name) => GlobalQuestManager.Instance.FindQuest(name);

    /// <summary>Of several, one that runs.</summary>
    public IQuestLine? GetQuestLineWithQuestName(string questName) => GlobalQuestManager.Instance.QuestLines
        .Where(questLine => questLine.ContainsQuest(questName))
        .OrderByDescending(static questLine => questLine.IsActive)
        .FirstOrDefault();
}

internal sealed class MirelMatch3Provider : IMatch3Provider
{
    public const string CURRENT_LEVEL = "current_m3_level";

    private const string Levels = "match3/levels/";

    /// <summary>
    /// Either sign is enough: being inside a level, or a level set on the scene. IsLevelLose needs
    /// this, since a level in play is already started and not yet won.
    /// </summary>
    private static bool IsM3Running => ObjectScene.IsInsideM3Level() || ObjectScene.CurrentM3Level is not null;

    /// <summary>
    /// Accepts the placeholder for the current level or a path under the levels folder; null is no
    /// level.
    /// </summary>
    public bool IsM3Level(string? name) => name == CURRENT_LEVEL || name?.StartsWith(Levels, StringComparison.Ordinal) == true;

    public bool IsLevelWon(string name) => SaveFacade.Match3.IsLevelCompleted(GetLevelId(name));

    /// <summary>As long as it is played, it is not lost.</summary>
    public bool IsLevelLose(string name) => SaveFacade.Match3.IsLevelStarted(GetLevelId(name)) && !IsLevelWon(name) && !IsM3Running;

    public void StartLevel(string name, bool immediately)
    {
        // The placeholder takes its id and title from the level controller, whereas a path serves
        // as both once its folder is cut off.
        bool isCurrent = name == CURRENT_LEVEL;
        string id = isCurrent ? M3LevelController.CurrentLevel?.LevelName ?? "" : GetLevelId(name);
        string title = isCurrent ? $"{M3LevelController.CurrentLevelId}" : id;
        // Reached with an empty id when the current level is asked for and there is none.
        if (id.Length == 0)
            return;
        var source = new TrackParams(Match3LevelSource.Scripting);
        if (immediately)
            M3LevelController.StartLevelImmediately(id, title, source);
        else
            StartMatch3Command.Execute(id, title, source);
    }

    /// <summary>
    /// "match3/levels/12" becomes "12"; a name without the folder stays as it is.
    /// </summary>
    private static string GetLevelId(string name) => name.Replace(Levels, "");
}
