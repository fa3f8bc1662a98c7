/*
 * Stands in for a whole game when scripts run: one object serves as the provider of locations,
 * inventory, quests and levels. Tests fill the public collections, scripts read them through the
 * interfaces, and changes are reported through the given action. The constructor registers the
 * game with the scripting classes and redirects the static `Told.Current`, so instructions speak
 * to the game built last. `TextQuest` plays questline, quest and task at once, and its flags are
 * fixed when it is made.
 */
using GameCore.Scripting;
using Kernova.Signals;

namespace Common;

/// <summary>What scripts see of a game, kept in a few lists. Everything that they do in it is told.</summary>
public sealed class TextGame : ILocationProvider, IInvetoryProvider, IQuestProvider, IMatch3Provider
{
    private readonly Action<string> _tell;

    /// <param name="place">As in <see cref="TextPlace"/>.</param>
    public TextGame(string place, Action<string> tell)
    {
        _tell = tell;
        Place = new TextPlace("location/text", place, tell);
        // The new objects are not kept; what counts is what their constructors do.
        _ = new ScriptingFacade(new ScriptingSettings("scripts", "start"), new SignalBus());
        _ = new ScriptingProviders(this, this, this, this);
        Told.Current = tell;
    }

    public TextPlace Place { get; }

    /// <summary>
    /// One map for the whole game, as there is one location.
    /// </summary>
    public Dictionary<string, int> Variables { get; } = [];

    public SortedDictionary<string, int> Items { get; } = [];

    /// <summary>Questlines and quests that have begun.</summary>
    public Dictionary<string, TextQuest> Quests { get; } = [];

    /// <summary>
    /// True is won, false is lost, and a level that is missing is neither. `StartLevel` does not
    /// write here, so the result has to be put in from outside.
    /// </summary>
    public Dictionary<string, bool> Levels { get; } = [];

    public string GetCurrentLocationName() => Place.LocationName;

    /// <summary>
    /// No name means the current place; any other name than its own gives null.
    /// </summary>
    public ILocation? GetLocation(string? name) => string.IsNullOrEmpty(name) || name == Place.LocationName ? Place : null;

    /// <summary>
    /// Nothing to drop, since `Place` holds the only location.
    /// </summary>
    public void DropCachedLocation(string name)
    {
    }

    public Dictionary<string, int>? GetVarsMapForLocaton(string? name) => GetLocation(name) is null ? null : Variables;

    public int GetNumObjects(string? name) => Items.GetValueOrDefault(name ?? "");

    public int GetNumObjectStartWith(string prefix) => Items.Where(item => item.Key.StartsWith(prefix)).Sum(static item => item.Value);

    /// <summary>
    /// Nothing in stock gives null, not an empty list. The item is a snapshot: later changes to
    /// `Items` do not reach it.
    /// </summary>
    public IReadOnlyList<IInventoryObject>? GetObjects(string name) => GetNumObjects(name) is > 0 and var count ? [new Item(name, count)] : null;

    public IReadOnlyList<IInventoryObject>? GetObjectsStartWith(string prefix) =>
        Items.Where(item => item.Key.StartsWith(prefix)).Select(static item => new Item(item.Key, item.Value)).ToList() is { Count: > 0 } items ? items : null;

    public void AddObjects(string name, int count)
    {
        Items[name] = GetNumObjects(name) + count;
        _tell($"+{count} {name}");
    }

    /// <summary>
    /// A count of 0 takes all, and more than there is takes what is left. With 3 wood, both 0 and 5
    /// take 3 and tell "-3 wood". The entry stays in `Items` with 0.
    /// </summary>
    public void DeleteObjects(string name, int count)
    {
        int taken = count == 0 ? GetNumObjects(name) : int.Min(count, GetNumObjects(name));
        Items[name] = GetNumObjects(name) - taken;
        _tell($"-{taken} {name}");
    }

    /// <summary>
    /// Lines and quests share one dictionary, so a quest asked for as a line gives null, and the
    /// other way round.
    /// </summary>
    public ICachedQuestLine? GetCachedQuestLine(string name) => Quests.GetValueOrDefault(name) is { IsLine: true } line ? line : null;

    public IReadOnlyList<ICachedQuestLine> GetCachedQuestLineStartWith(string prefix) => Find(prefix, isLine: true);

    public ICachedQuest? GetCachedQuest(string name) => Quests.GetValueOrDefault(name) is { IsLine: false } quest ? quest : null;

    public IReadOnlyList<ICachedQuest> GetCachedQuestsStartWith(string prefix) => Find(prefix, isLine: false);

    public IQuestLine? GetQuestLine(string name) => Quests.GetValueOrDefault(name) is { IsLine: true } line ? line : null;

    public IQuest? GetQuest(string name) => Quests.GetValueOrDefault(name) is { IsLine: false } quest ? quest : null;

    public IQuestLine? GetQuestLineWithQuestName(string questName) => Quests.Values.FirstOrDefault(static quest => quest.IsLine);

    public bool IsM3Level(string? name) => name?.StartsWith("match3/levels/") == true;

    public bool IsLevelWon(string name) => Levels.TryGetValue(name, out bool won) && won;

    public bool IsLevelLose(string name) => Levels.TryGetValue(name, out bool won) && !won;

    public void StartLevel(string name, bool immediately) => _tell($"{name} starts");

    private List<TextQuest> Find(string prefix, bool isLine) =>
        [.. Quests.Where(quest => quest.Value.IsLine == isLine && quest.Key.StartsWith(prefix)).Select(static quest => quest.Value)];

    private sealed record Item(string Name, int Count) : IInventoryObject;
}

/// <summary>A questline or a quest, with one task that has the number 1.</summary>
public sealed class TextQuest(string name, bool isLine = false) : ICachedQuestLine, ICachedQuest, ICachedQuestTask, IQuestLine, IQuest, IQuestTask
{
    /// <summary>
    /// Belongs to this object, so a task made by `ICachedQuest.GetTask` starts again from 0.
    /// </summary>
    private int _count;

    public bool IsLine => isLine;

    public bool Completed { get; init; }

    public bool Expired { get; init; }

    public bool Restarted { get; init; }

    public bool TaskCompleted { get; init; }

    public bool IsAvailable { get; init; } = true;

    public bool IsActive { get; init; } = true;

    /// <summary>
    /// The cached task needs an object of its own, because quest and task both answer through
    /// `Completed`. A quest with `TaskCompleted` set can so be unfinished while its task 1 is done;
    /// any other number gives null.
    /// </summary>
    ICachedQuestTask? ICachedQuest.GetTask(int id) => id == 1 ? new TextQuest(name) { Completed = TaskCompleted } : null;

    public IReadOnlyCollection<ICachedQuestTask> GetAllTasks() => [((ICachedQuest)this).GetTask(1)!];

    public ICachedQuest? GetQuest(string quest) => quest == name ? this : null;

    /// <summary>
    /// As a questline it holds exactly one quest, itself, under its own name.
    /// </summary>
    public IReadOnlyCollection<string> GetAllQuestsKeys() => [name];

    public IReadOnlyCollection<ICachedQuest> GetAllQuests() => [this];

    IQuestTask? IQuest.GetTask(int id) => id == 1 ? this : null;

    public void Start() => Told.Current($"{name} starts");

    public void StartQuest(string quest) => Told.Current($"{quest} starts in {name}");

    public void IncreaseEndTime(int seconds) => Told.Current($"{name} lasts {seconds} s longer");

    /// <summary>
    /// Only told: `Completed` cannot change after creation, so later checks see the old value. To
    /// let a script see the end, put a new `TextQuest` into `Quests`.
    /// </summary>
    public void Finish() => Told.Current($"{name} ends");

    public void Finish(bool complete) => Told.Current($"{name}: task ends, complete {complete}");

    public void IncrementScriptCount() => _count++;

    public int GetScriptCount() => _count;
}
