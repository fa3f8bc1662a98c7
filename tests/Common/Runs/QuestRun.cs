/*
 * Runs the quests on top of an EconomyRun and plays the place, the script conditions and the quest
 * windows itself. Satisfy changes the save or this object as a condition demands, then dispatches
 * the event or calls the manager that deals with it. Completed quests and windows that would have
 * opened are written into two lists for the caller to inspect. The neighbours it fills are static,
 * so one run has to be disposed before the next is made.
 */
using Events;
using Match3;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Travel;

namespace Common;

/// <summary>
/// One run of the game as far as its quests go. No place and no level is there: <see cref="Satisfy"/> makes happen what a
/// condition waits for. Leaving it without a save is like a kill.
/// </summary>
public sealed class QuestRun : IPlaceState, IScriptConditions, IQuestWindows, IDisposable
{
    private readonly EconomyRun _run;
    private readonly Dictionary<string, string> _objects = [];
    private readonly HashSet<string> _scripts = [];
    private int _levels;

    public QuestRun(EconomyRun? run = null)
    {
        // The economy comes first because it loads the save that the following steps use. A run
        // that is handed in belongs to this object from now on and is disposed with it.
        _run = run ?? new EconomyRun();
        (EventNeighbours.Place, EventNeighbours.Scripts, QuestNeighbours.Windows) = (this, this, this);
        LevelsCache.Connect(new StoredLevels(static _ => false), SaveFacade.CachedM3Level);
        new Mirel.App.RunQuestLinesCommand().Execute();
        // Subscribed before the check below, so that quests which complete during that check are
        // listed too.
        Manager.QuestCompleted += (quest, _) => Completed.Add(quest.Item);
        Manager.CheckActiveQuestsForComplete();
    }

    public static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    /// <summary>Quests that this run has completed.</summary>
    public List<string> Completed { get; } = [];

    /// <summary>Windows that would have opened.</summary>
    public List<string> Opened { get; } = [];

    /// <summary>The player sees no celebration to its end.</summary>
    public bool LeavesEarly { get; init; }

    string IPlaceState.Name => "location/grandfather";

    /// <summary>
    /// A quest without a task list counts as one without tasks.
    /// </summary>
    public static IEnumerable<ObjectTask> OpenTasks =>
        Manager.GetActiveQuests().SelectMany(static quest => quest.TaskList ?? Enumerable.Empty<ObjectTask>()).Where(static task => !task.IsComplete);

    public void Pass(int seconds) => _run.Pass(seconds);

    /// <summary>One step towards what the condition asks for.</summary>
    public void Satisfy(TokenEvent condition)
    {
        // One alternative is enough, so only the first is satisfied: of [A, B], B is left
        // untouched.
        if (condition is TokenOrListEvents { OrList: [{ } easiest, ..] })
        {
            Satisfy(easiest);
            return;
        }
        // An unknown kind of condition, or one without an item, stops the run instead of being
        // passed over in silence.
        if (condition is not TokenActivationEvent { Item: { } item } wanted)
            throw new NotSupportedException($"Nobody knows how to do {condition}");
        switch (wanted.GetEventEnum())
        {
            case EventEnum.ObjectInteractedSucc:
                // The state is written before the signal goes out, here and in the cases below, so
                // that a listener that looks it up finds it changed.
                SaveFacade.Locations.IncCachedInteraction(wanted.Location!, item, 1, 1);
                SignalsContext.Dispatch(wanted.Event, item, 1, wanted.Location);
                break;
            case EventEnum.ObjectStateChanged:
                // The item holds the object's name in its first part and the new state in its
                // second; GetObjectState answers from this entry.
                _objects[wanted.GetItemPart(0)!] = wanted.GetItemPart(1)!;
                SignalsContext.Dispatch(wanted.Event, item);
                break;
            case EventEnum.Match3LevelCompleted:
                SaveFacade.Match3.AddCompletedLevel(item);
                SignalsContext.Dispatch(wanted.Event, item);
                break;
            case EventEnum.DailyWinWithTurnsLeft:
                // The counter gives each win a level name of its own, "1", then "2". No signal is
                // dispatched; the daily quest line is checked directly.
                SaveFacade.DailyQuests.AddCompletedLevel($"{++_levels}", movesLeft: 5);
                GlobalQuestManager.CheckDailyQuestLine();
                break;
            case EventEnum.Script:
                _scripts.Add(item);
                SignalsContext.Dispatch(wanted.Event, item);
                break;
            case EventEnum.HasResource or EventEnum.ResourceGained:
                // Gives one unit per call, so a condition that asks for more needs further calls.
                PortfolioManager.Instance.AddItemWithoutDrop(item, 1, ItemTypeEnum.PRIZE);
                break;
            default:
                SignalsContext.Dispatch(wanted.Event, item);
                break;
        }
    }

    public void Dispose()
    {
        // The static neighbours point to this object and have to let go of it before the economy
        // beneath is taken down.
        QuestNeighbours.Reset();
        EventNeighbours.Reset();
        Mirel.Travel.TravelNeighbours.Course = new NoCourse();
        _run.Dispose();
    }

    /// <summary>
    /// Null for an object whose state was not set in this run; the states are not saved.
    /// </summary>
    string? IPlaceState.GetObjectState(string objectName) => _objects.GetValueOrDefault(objectName);

    /// <summary>
    /// There is one case, fulfilled once Satisfy has been given the same text.
    /// </summary>
    IReadOnlyList<ScriptCaseState> IScriptConditions.Check(string? text) => [new ScriptCaseState(_scripts.Contains(text ?? ""), [])];

    void IQuestWindows.ShowFinish(GlobalQuestLine questLine) => Opened.Add("finish " + questLine.ShortName);

    void IQuestWindows.ShowQuestlineEnd(JConfigGlobalQuestLine questLine, Action? onClosed)
    {
        Opened.Add("end " + questLine.Self);
        // Answers at once, as if the player had closed the window, so that what waits for it goes
        // on.
        onClosed?.Invoke();
    }

    void IQuestWindows.ShowExpiredCanProlong(GlobalQuestLine questLine, Action<bool> onAnswer)
    {
        Opened.Add("expired " + questLine.ShortName);
        // The player declines to prolong.
        onAnswer(false);
    }

    void IQuestWindows.ShowAutostart(GlobalQuestLine questLine) => Opened.Add("autostart " + questLine.ShortName);

    void IQuestWindows.ShowDailyQuestExpired() => Opened.Add("daily quest expired");

    void IQuestWindows.ShowDailyReward(JConfigQuest quest, Action onTold)
    {
        Opened.Add("reward of " + quest.Self);
        // When the player leaves early, the callback is not called, and what depends on it does
        // not happen.
        if (!LeavesEarly)
            onTold();
    }

    private sealed class NoCourse : IPlayerCourse;
}
