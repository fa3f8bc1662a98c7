using GameCore.Scripting;

namespace Mirel.Quests;

public delegate void CallHandlerTask(ObjectTask task, TokenQuest quest, ObjectQuest questConfig);

/// <summary>A task of a quest that runs. Its config's <see cref="TokenTask.EventList"/> shrinks as conditions are met.</summary>
[LogSegment(LogSegment.gameplay)]
public sealed class ObjectTask : IQuestTask
{
    private readonly EventChecker _eventChecker = new();

    public ObjectTask(TokenTask config, int scriptCount = 0)
    {
        (Config, ScriptCount) = (config, scriptCount);
        _eventChecker.Init(config.EventList, TaskComplete, Change);
    }

    public event Action<ObjectTask>? OnTaskChanged;

    public event Action<ObjectTask>? OnTaskCompleted;

    public TokenTask Config { get; }

    public bool IsComplete { get; private set; }

    /// <summary>How often scripts have counted on it.</summary>
    public int ScriptCount { get; private set; }

    /// <summary>Items and objects at whose change the pending conditions must be asked again.</summary>
    public List<string> HaveConditionObjects { get; } = [];

    /// <summary>Asks the present state of the game.</summary>
    /// <returns>Whether this has completed it.</returns>
    public bool CheckTaskComplete()
    {
        if (IsComplete || !GlobalQuestManager.HasInstance() || !GlobalQuestManager.Instance.Initialized)
            return false;
        if (Config.EventList.Count > 0)
            ChangeEventContext.CheckActivationEvent(Config.EventList);
        if (Config.EventList.Count == 0)
        {
            TaskComplete();
            return true;
        }
        HaveConditionObjects.Clear();
        foreach (var condition in Config.EventList)
            HaveConditionObjects.AddRange(condition.GetObservedObjectsNames() ?? []);
        return false;
    }

    /// <param name="complete">Whether listeners find no condition left. Otherwise they still see what was open.</param>
    public void Finish(bool complete)
    {
        if (complete)
            Config.ClearConditions();
        TaskComplete();
        Config.ClearConditions();
    }

    public void IncrementScriptCount()
    {
        if (IsComplete)
            return;
        ScriptCount++;
        Change();
        CheckTaskComplete();
    }

    public int GetScriptCount() => ScriptCount;

    /// <summary>The tasks that must come before it are done.</summary>
    public bool IsOpened(ObjectQuest ownerQuest)
    {
        if (!Config.RequiredTasksExpression.IsFilled())
            return true;
        if (ownerQuest is not { TaskList: { } live, Config: { } quest })
            return false;
        var open = live.Where(static task => !task.IsComplete).Select(static task => task.Config);
        string[] done = [.. quest.TaskList.Except(open).Select(static task => task.Name).OfType<string>()];
        try
        {
            return LogicalEvaluator.Evaluate(Config.RequiredTasksExpression, done);
        }
        catch (FormatException problem)
        {
            Log.Error(this, problem.Message);
            return true;
        }
    }

    public void Destroy() => _eventChecker.CleanUp();

    private void Change() => OnTaskChanged?.Invoke(this);

    private void TaskComplete()
    {
        if (IsComplete)
            return;
        IsComplete = true;
        _eventChecker.CleanUp();
        OnTaskCompleted?.Invoke(this);
        foreach (var dispatch in Config.DispatchList ?? [])
            SignalsContext.Dispatch(dispatch.Event, dispatch.Item, dispatch.Value);
    }
}
