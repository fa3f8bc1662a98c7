using System.Collections;
using System.Globalization;

namespace Mirel.Quests;

public delegate void CallHandlerTaskList(ObjectTaskList taskList);

/// <summary>The tasks of a running quest that were open when it started, in the order of its config.</summary>
[LogSegment(LogSegment.gameplay)]
public sealed class ObjectTaskList(JConfigQuest quest, string questline, TokenQuest token) : IReadOnlyList<ObjectTask>
{
    private readonly List<ObjectTask> _tasks = [];

    public event Action<ObjectTask>? OnTaskChanged;

    public event Action<ObjectTask>? OnTaskCompleted;

    public event CallHandlerTaskList? OnTaskListCompleted;

    public int Count => _tasks.Count;

    /// <summary>Those that were done before it started count.</summary>
    public int CompletedCount => quest.TaskList.Count - _tasks.Count(static task => !task.IsComplete);

    public bool IsCompleted => _tasks.TrueForAll(static task => task.IsComplete);

    public ObjectTask this[int index] => _tasks[index];

    /// <summary>Goes on where the save is. Tasks whose conditions hold already are completed at once.</summary>
    public void Init()
    {
        foreach (var config in quest.TaskList)
        {
            var saved = GetCachedTask(config);
            if (saved is { Completed: true })
            {
                QuestNeighbours.Panels.RegisterTask(quest.Self ?? "", saved);
                continue;
            }
            config.Begin(saved?.Events);
            var task = new ObjectTask(config, saved?.ScriptCount ?? 0);
            task.OnTaskChanged += changed => OnTaskChanged?.Invoke(changed);
            task.OnTaskCompleted += TaskCompleted;
            _tasks.Add(task);
        }
        CheckAll();
    }

    public void CheckAll()
    {
        foreach (var task in _tasks.ToArray())
            task.CheckTaskComplete();
    }

    public ObjectTask? GetFirstActiveTask() => _tasks.Find(static task => !task.IsComplete);

    public ObjectTask? GetLastActiveTask() => _tasks.FindLast(static task => !task.IsComplete);

    /// <summary>From the last one to the first.</summary>
    /// <inheritdoc cref="ObjectTask.Finish"/>
    public void FinishAll(bool complete)
    {
        while (GetLastActiveTask() is { } task)
            task.Finish(complete);
    }

    public void Destroy()
    {
        _tasks.ForEach(static task => task.Destroy());
        _tasks.Clear();
    }

    public IEnumerator<ObjectTask> GetEnumerator() => _tasks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void TaskCompleted(ObjectTask task)
    {
        OnTaskCompleted?.Invoke(task);
        // The save counts: tasks with one number are done together there.
        if (_tasks.TrueForAll(other => GetCachedTask(other.Config) is { Completed: true }))
            OnTaskListCompleted?.Invoke(this);
    }

    private TokenCachedTask? GetCachedTask(TokenTask task) =>
        SaveFacade.Quests.GetTask(questline, token.Item, task.Id.ToString(CultureInfo.InvariantCulture));
}
