using GameCore.Scripting;
using Match3.Infrastructure;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Quests;

namespace Scripts.Scripting;

/// <summary>The locations of the game. Of those that are not on screen, scripts see only the variables yet.</summary>
internal sealed class MirelLocatonProvider(LocationScripts scripts) : ILocationProvider
{
    private readonly ScriptingCurrentLocation _current = new(scripts);

    public string GetCurrentLocationName() => LocationController.Current?.Name ?? "";

    public ILocation? GetLocation(string? name) =>
        LocationController.Current is { } current && (!name.IsFilled() || name == current.Name) ? _current : null;

    public void DropCachedLocation(string name)
    {
    }

    /// <summary>The location on screen gets its record with its first variable.</summary>
    public Dictionary<string, int>? GetVarsMapForLocaton(string? name)
    {
        string current = GetCurrentLocationName();
        name = name.IsFilled() ? name : current;
        return name.IsFilled() && name == current
            ? SaveFacade.Locations.GetOrCreateLocation(name).VarsMap
            : SaveFacade.Locations.GetLocation(name)?.VarsMap;
    }
}

internal sealed class MirelInventoryProvider : IInvetoryProvider
{
    public int GetNumObjects(string? name) => SaveFacade.Inventory.CountItem(name);

    public int GetNumObjectStartWith(string prefix) => FindItems(prefix).Sum(static item => item.Count);

    public IReadOnlyList<IInventoryObject>? GetObjects(string name)
    {
        if (SaveFacade.Inventory.GetItem(name) is not { } item)
            return null;
        item.Name = name;
        return [item];
    }

    public IReadOnlyList<IInventoryObject>? GetObjectsStartWith(string prefix) => FindItems(prefix) is { Count: > 0 } items ? items : null;

    public void AddObjects(string name, int count) =>
        PortfolioManager.Instance.AddItemToInventory(name, int.Max(count, 1), ItemTypeEnum.PRIZE);

    public void DeleteObjects(string name, int count)
    {
        int held = GetNumObjects(name);
        if (held > 0)
            PortfolioManager.Instance.RemoveItemFromInventory(name, count == 0 || count > held ? held : count);
    }

    private static List<TokenInventoryItem> FindItems(string prefix)
    {
        var items = new List<TokenInventoryItem>();
        foreach (var (name, item) in SaveFacade.Inventory.GetItemsByMask(prefix))
        {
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

    public IReadOnlyList<ICachedQuest> GetCachedQuestsStartWith(string prefix) =>
        [.. SaveFacade.Quests.GetQuestLines().SelectMany(static line => line.Quests).Where(quest => quest.Key.StartsWith(prefix, StringComparison.Ordinal)).Select(static quest => quest.Value)];

    public IQuestLine? GetQuestLine(string name) => GlobalQuestManager.Instance.FindQuestLine(name);

    public IQuest? GetQuest(string name) => GlobalQuestManager.Instance.FindQuest(name);

    public IQuestLine? GetQuestLineWithQuestName(string questName) =>
        GlobalQuestManager.Instance.QuestLines.FirstOrDefault(questLine => questLine.ContainsQuest(questName));
}

internal sealed class MirelMatch3Provider : IMatch3Provider
{
    public const string CURRENT_LEVEL = "current_m3_level";

    private const string Levels = "match3/levels/";

    public bool IsM3Level(string? name) => name == CURRENT_LEVEL || name?.StartsWith(Levels, StringComparison.Ordinal) == true;

    public bool IsLevelWon(string name) => SaveFacade.Match3.IsLevelCompleted(GetLevelId(name));

    public bool IsLevelLose(string name) => SaveFacade.Match3.IsLevelStarted(GetLevelId(name)) && !IsLevelWon(name);

    public void StartLevel(string name, bool immediately) => throw new NotImplementedException("Scripts can't start levels yet: " + name);

    private static string GetLevelId(string name) => name.Replace(Levels, "");
}
