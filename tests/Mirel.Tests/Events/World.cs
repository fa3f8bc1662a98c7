/*
 * Sets up a running game for one test and answers for the features that conditions ask about:
 * places, levels, quest lines, offers, statistics and scripts. The constructor registers this
 * object in the static neighbours around the start of the services, and tests then fill its
 * collections to shape the answers. Holds judges a condition once, while Watch follows it through
 * events. As the neighbours are static, only the latest World is asked, so each must be disposed
 * before the next is made.
 */
using Kernova.TimerSystem;
using Microsoft.Extensions.DependencyInjection;
using Newtonsoft.Json;
using Offers;

namespace Mirel.Tests;

/// <summary>A game with an empty save. What features would answer to conditions is set here.</summary>
internal sealed class World : IQuestlineStates, IOfferStates, IStatistics, IPlaceState, ILevelState, IScriptConditions, IGameCourse, IDisposable
{
    private readonly Game _game = new();
    private readonly ServiceProvider _services;
    private readonly List<EventChecker> _checkers = [];

    public World()
    {
        (EventNeighbours.Place, EventNeighbours.Level) = (this, this);
        InterfaceNeighbours.Course = this;
        // Place, Level and Course are registered beforehand so that they can answer during the
        // start. The others are set afterwards, so this World's answers stand whatever the start
        // has put there.
        _services = GameServices.Start();
        (EventNeighbours.Statistics, EventNeighbours.Scripts) = (this, this);
        (EventNeighbours.Questlines, EventNeighbours.Offers) = (this, this);
        Kernova.Logger.Log.Instance = null!; // so that its errors can be heard
        EngineLog.Written += Hear;
    }

    public List<string> Faults { get; } = [];

    public Dictionary<string, string> QuestlineOf { get; } = [];

    public HashSet<string> Prolonged { get; } = [];

    public Dictionary<string, OfferSavedData> Offers { get; } = [];

    public Dictionary<string, int> Statistics { get; } = [];

    public Dictionary<string, string> Objects { get; } = [];

    public string? Place { get; set; }

    public string? Level { get; set; }

    public bool IsReady { get; set; }

    string? IPlaceState.Name => Place;

    string? ILevelState.Name => Level;

    public static T Read<T>(string json) => JsonConvert.DeserializeObject<T>(json)!;

    /// <summary>
    /// Only for JSON that describes a single event; a combined condition or a template makes the
    /// cast fail.
    /// </summary>
    public static TokenActivationEvent Leaf(string json) => (TokenActivationEvent)Read<TokenEvent>(json);

    /// <summary>
    /// Conditions that are met are removed from the list, so an empty list means that it holds. The
    /// condition passed in keeps its changed Value, which a caller can look at.
    /// </summary>
    public static bool Holds(TokenEvent condition)
    {
        List<TokenEvent> left = [condition];
        ChangeEventContext.CheckActivationEvent(left);
        return left.Count == 0;
    }

    /// <returns>What happens, in order: "change" and "done".</returns>
    public List<string> Watch(List<TokenEvent> conditions)
    {
        var heard = new List<string>();
        var checker = new EventChecker();
        _checkers.Add(checker);
        checker.Init(conditions, () => heard.Add("done"), () => heard.Add("change"));
        return heard;
    }

    public static void SetClock(DateTime local)
    {
        SynchronousDateTime.Synchronize(local);
        // Runs due timers at once, so their events have been dispatched when this returns.
        TimerContext.Instance.Check();
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        // The pause is static and would otherwise swallow the events of the next test.
        SignalsContext.Pause = false;
        _checkers.ForEach(static checker => checker.CleanUp());
        EventNeighbours.Reset();
        InterfaceNeighbours.Reset();
        _services.Dispose();
        (Kernova.Logger.Log.Instance, Kernova.BugTracking.BugTrack.Instance) = (null!, null!);
        _game.Dispose();
        // Comes last, when services and game are gone, so that the next World starts without a
        // save.
        if (Directory.Exists(Storage.DataFolder))
            Directory.Delete(Storage.DataFolder, recursive: true);
    }

    public string? FindQuestlineOf(string quest) => QuestlineOf.GetValueOrDefault(quest);

    public bool? CanBeProlonged(string questline) => Prolonged.Contains(questline);

    /// <summary>
    /// A missing id is looked up as an empty key, since a dictionary throws on null.
    /// </summary>
    public IOfferProgress? GetOffer(string? id) => Offers.GetValueOrDefault(id ?? "");

    public bool IsExistDataForParam(string? name) => Statistics.ContainsKey(name ?? "");

    public int GetIntParam(string? name) => Statistics.GetValueOrDefault(name ?? "");

    public string? GetObjectState(string objectName) => Objects.GetValueOrDefault(objectName);

    /// <summary>Here a script is a list of items; a case holds when the place has such an object.</summary>
    public IReadOnlyList<ScriptCaseState>? Check(string? script) => script?.Split(',').Select(item => new ScriptCaseState(Objects.ContainsKey(item), [item])).ToList();

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault())
            Faults.Add(entry.Text);
    }
}
