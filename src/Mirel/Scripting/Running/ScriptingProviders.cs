namespace GameCore.Scripting;

/// <summary>What scripts ask of the game and do in it.</summary>
public sealed class ScriptingProviders : Inst<ScriptingProviders>
{
    private readonly ILocationProvider _locationProvider;
    private readonly IInvetoryProvider _inventoryProvider;
    private readonly IQuestProvider _questProvider;
    private readonly IMatch3Provider _match3Provider;

    public ScriptingProviders(ILocationProvider location, IInvetoryProvider inventory, IQuestProvider quests, IMatch3Provider match3) =>
        (_locationProvider, _inventoryProvider, _questProvider, _match3Provider) = (location, inventory, quests, match3);

    public static ILocationProvider LocationProvider => Instance._locationProvider;

    public static IInvetoryProvider InventoryProvider => Instance._inventoryProvider;

    public static IQuestProvider QuestsProvider => Instance._questProvider;

    public static IMatch3Provider Match3Provider => Instance._match3Provider;
}

public interface ILocationProvider
{
    /// <summary>Empty when there is none on screen.</summary>
    string GetCurrentLocationName();

    /// <summary>Null when there is none.</summary>
    /// <param name="name">Empty for the location on screen.</param>
    ILocation? GetLocation(string? name);

    /// <summary>The location will be another one.</summary>
    void DropCachedLocation(string name);

    /// <summary>The variables themselves: what is written to them is saved. Null for a location that has never been saved.</summary>
    /// <param name="name">Empty for the location on screen.</param>
    Dictionary<string, int>? GetVarsMapForLocaton(string? name);
}

public interface IInvetoryProvider
{
    int GetNumObjects(string? name);

    int GetNumObjectStartWith(string prefix);

    /// <summary>Null when the player has none.</summary>
    IReadOnlyList<IInventoryObject>? GetObjects(string name);

    /// <inheritdoc cref="GetObjects"/>
    IReadOnlyList<IInventoryObject>? GetObjectsStartWith(string prefix);

    void AddObjects(string name, int count);

    /// <param name="count">0 for all.</param>
    void DeleteObjects(string name, int count);
}

public interface IMatch3Provider
{
    bool IsM3Level(string? name);

    bool IsLevelWon(string name);

    bool IsLevelLose(string name);

    /// <param name="immediately">Without the window in which a level begins.</param>
    void StartLevel(string name, bool immediately);
}

public interface IQuestProvider
{
    /// <summary>Null for a questline that has never started.</summary>
    ICachedQuestLine? GetCachedQuestLine(string name);

    IReadOnlyList<ICachedQuestLine> GetCachedQuestLineStartWith(string prefix);

    /// <inheritdoc cref="GetCachedQuestLine"/>
    ICachedQuest? GetCachedQuest(string name);

    IReadOnlyList<ICachedQuest> GetCachedQuestsStartWith(string prefix);

    IQuestLine? GetQuestLine(string name);

    IQuest? GetQuest(string name);

    IQuestLine? GetQuestLineWithQuestName(string questName);
}

/// <summary>How far the player has come in a questline, as saved.</summary>
public interface ICachedQuestLine
{
    bool Completed { get; }

    bool Expired { get; }

    bool Restarted { get; }

    /// <summary>Null for a quest that has never started.</summary>
    ICachedQuest? GetQuest(string name);

    IReadOnlyCollection<string> GetAllQuestsKeys();

    IReadOnlyCollection<ICachedQuest> GetAllQuests();
}

public interface ICachedQuest
{
    bool Completed { get; }

    ICachedQuestTask? GetTask(int id);

    IReadOnlyCollection<ICachedQuestTask> GetAllTasks();
}

public interface ICachedQuestTask
{
    bool Completed { get; }
}

/// <summary>A questline of the running game.</summary>
public interface IQuestLine
{
    bool IsAvailable { get; }

    bool IsActive { get; }

    void Start();

    void StartQuest(string name);

    void IncreaseEndTime(int seconds);

    void Finish();
}

public interface IQuest
{
    IQuestTask? GetTask(int id);

    void Finish();
}

public interface IQuestTask
{
    void Finish(bool complete);

    void IncrementScriptCount();

    int GetScriptCount();
}
