namespace Mirel.Quests.Ui;

/// <summary>Remembers which tasks were completed since the player last saw them in the quest's window.</summary>
public sealed class QuestLineVisualStateController : Singleton<QuestLineVisualStateController>, IQuestPanels
{
    public const float CompletionAnimTime = 1.2f;
    public const float CompletionAnimInterval = 0.5f;

    private const float SkippedTime = 0.1f;

    /// <summary>By quest, in the order of their completion.</summary>
    private readonly Dictionary<string, List<int>> _unshowed = [];

    public void RegisterTask(string quest, TokenCachedTask task)
    {
        if (task.IsCompletionShowed)
            return;
        if (!_unshowed.TryGetValue(quest, out var tasks))
            _unshowed.Add(quest, tasks = []);
        tasks.Add(task.Id);
    }

    public void MarkTaskAsShowed(string quest, int task) => GetUnshowedTasks(quest)?.RemoveAll(id => id == task);

    /// <summary>Also when nobody has heard of the task.</summary>
    public bool IsTaskCompletionShowed(string quest, int task) => GetUnshowedTasks(quest)?.Contains(task) != true;

    public List<int>? GetUnshowedTasks(string quest) => _unshowed.GetValueOrDefault(quest);

    /// <summary>There were some, and all have been seen.</summary>
    public bool IsTasksCompletionsShowed(string quest) => GetUnshowedTasks(quest) is [];

    /// <summary>0 when there is none.</summary>
    public int GetFirstUnshowedTaskId(string quest) => GetUnshowedTasks(quest) is { Count: > 0 } tasks ? tasks.Min() : 0;

    /// <summary>Seconds, so that completions show one after the other.</summary>
    public float GetAnimDelayForTask(string quest, int task) =>
        InterfaceNeighbours.Debug.AreAnimationsSkipped ? 0 : int.Max(0, GetUnshowedTasks(quest)?.IndexOf(task) ?? 0) * CompletionAnimInterval;

    public float TimeToShowAllTasksCompletions(string quest) => GetUnshowedTasks(quest) is not { Count: > 0 } tasks ? 0
        : InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippedTime
        : CompletionAnimTime + (tasks.Count - 1) * CompletionAnimInterval;
}
