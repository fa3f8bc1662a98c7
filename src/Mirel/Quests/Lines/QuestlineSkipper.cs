using GameCore.Scripting;
using Mirel.Location.Config;
using Mirel.Tutorial;
using Scripts.Scripting;

namespace Mirel.Quests;

/// <summary>
/// Takes the player past questlines as if they had been played: for developers, and for saves of older versions. Made by
/// <see cref="GlobalQuestManager"/>, which lets no window open as long as it works.
/// </summary>
public sealed class QuestlineSkipper(QuestLineTypeEnum questlineType)
{
    /// <summary>What objects of a place tell of themselves, and others rely on.</summary>
    private static readonly string[] ImportantEvents = [nameof(EventEnum.Match3RequestName)];

    private readonly HashSet<string> _checkedObjects = [];

    public event Action? SkipComplete;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    private GlobalQuestLine? Current => Manager.GetActiveQuestLines(questlineType) is [var first, ..] ? first : null;

    /// <summary>Whatever goes wrong, windows open again afterwards.</summary>
    public void CheatSkipCurrent() => Complete(() =>
    {
        LeaveScene();
        SkipToNextQuestline();
        Manager.GotoActualLocation();
    });

    /// <summary>The scene stays as it is.</summary>
    public void MigrationSkip() => Complete(FinishFirstActiveLine);

    /// <summary>One main questline each frame, until the named one runs.</summary>
    public void SkipTo(string questline)
    {
        if (questlineType == QuestLineTypeEnum.MainQuestLine)
        {
            LeaveScene();
            Loom.QueueOnMainThread(Skip());
            return;
        }
        Log.Error(this, "Can skip to mainline only!");
        SkipComplete?.Invoke();

        IEnumerator<Wait> Skip()
        {
            while (SkipOneTowards(questline))
                yield return Wait.NextFrame;
            Complete(Manager.GotoActualLocation);
        }
    }

    private static void DiscardWindows() => InterfaceController.Instance.DiscardAbsolutelyAllWindows();

    private static void LeaveScene()
    {
        DiscardWindows();
        ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.DestroyCurrentScript();
        ObjectScene.UnloadLocation();
    }

    private void Complete(Action skip)
    {
        try
        {
            skip();
        }
        finally
        {
            SkipComplete?.Invoke();
        }
    }

    /// <returns>False at the wanted questline, and where the way there ends.</returns>
    private bool SkipOneTowards(string wanted)
    {
        try
        {
            if (Current is not { } current)
                return StartNextTowards(wanted);
            if (current.Name == wanted)
                return false;
            SkipToNextQuestline();
            // Some can't be finished.
            return Current != current;
        }
        catch (Exception problem)
        {
            Log.Exception(problem, this, "The way to", wanted, "ends here.");
            return false;
        }
    }

    /// <summary>The others begin in places of their own, where the player isn't taken on the way. The wanted one begins as ever.</summary>
    private bool StartNextTowards(string wanted)
    {
        var ahead = Manager.GetQuestLines(QuestLineStateEnum.Locked, questlineType);
        if (ahead.FindIndex(questLine => questLine.Name == wanted) < 1)
            return false;
        ahead[0].Accept();
        return true;
    }

    private void SkipToNextQuestline()
    {
        DiscardWindows();
        TutorialsManager.Instance.BreakCurrent();
        LocationNeighbours.Bubbles.ClearAllTalks();
        FinishFirstActiveLine();
        DiscardWindows();
    }

    private void FinishFirstActiveLine()
    {
        if (Current is not { } questLine)
            return;
        if (SaveFacade.UserInfo.CurrentHouseName is { Length: > 0 } house)
            SaveFacade.UserInfo.EndHouse(house);
        M3LevelController.Instance.SetSequenceByMigration(questLine.ShortName);
        // Quests that have lost their config have nothing to finish.
        while (questLine.GetActiveQuests().FindAll(static quest => quest.TaskList is not null) is { Count: > 0 } quests)
            quests.ForEach(FinishAllTasks);
        foreach (string location in JConfigContentMap.Instance.GetLocationsForQuestline(questLine.Name))
            DispatchImportantEvents(location);
        Manager.RunQuestLines();
    }

    /// <summary>Each task takes one level with it.</summary>
    private static void FinishAllTasks(ObjectQuest quest)
    {
        quest.OnTaskCompleted += CompleteLevel;
        quest.FinishAllTasks(complete: false);
        quest.OnTaskCompleted -= CompleteLevel;
        if (quest.IsActive)
            quest.Finish();

        static void CompleteLevel(ObjectTask task, TokenQuest token, ObjectQuest owner)
        {
            if (M3LevelController.CurrentLevel is { } level)
                M3Level.CompleteM3Level(level.LevelName);
        }
    }

    private void DispatchImportantEvents(string location)
    {
        if (ConfigManager.FindConfig<JConfigLocation>(JConfigContentMap.LocationFolder + location) is not { } place)
        {
            Log.Error(this, "Failed to get config for location", location);
            return;
        }
        var kinds = place.ObjectsList.Concat(place.TopFloorsList).Select(static obj => obj.Path).Where(_checkedObjects.Add);
        var states = kinds.Select(ConfigManager.FindConfig<JConfigLocationObject>)
            .OfType<JConfigLocationObject>()
            .SelectMany(static kind => kind.States.Values);
        foreach (var dispatch in states.SelectMany(static state => state.Listener ?? []).SelectMany(static listener => listener.DispatchList))
        {
            if (ImportantEvents.Contains(dispatch.Event))
                SignalsContext.Dispatch(dispatch.Event, dispatch.Item, dispatch.Value);
        }
    }
}
