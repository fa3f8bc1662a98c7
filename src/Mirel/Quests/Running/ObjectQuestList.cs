using System.Collections;

namespace Mirel.Quests;

/// <summary>The quests of a questline that are not completed, or were completed in this run of the game.</summary>
[LogSegment(LogSegment.gameplay)]
public sealed class ObjectQuestList(JConfigGlobalQuestLine questLine) : IReadOnlyList<ObjectQuest>
{
    private readonly List<ObjectQuest> _quests = [];

    public event CallHandlerQuest? OnQuestStarted;

    public event CallHandlerQuest? OnQuestChanged;

    public event CallHandlerQuest? OnQuestCompleted;

    public event CallHandlerTask? OnTaskChanged;

    public event CallHandlerTask? OnTaskCompleted;

    public int Count => _quests.Count;

    private string QuestLineName => questLine.Self ?? "";

    public ObjectQuest this[int index] => _quests[index];

    /// <summary>As the save has them, or those with which the questline begins. They wait for <see cref="Run"/>.</summary>
    public void Init()
    {
        _quests.Clear();
        if (SaveFacade.Quests.GetQuestLine(QuestLineName) is not { Completed: false, Cleared: false } saved)
        {
            questLine.BornList.ForEach(name => Add(name));
            return;
        }
        foreach (var (name, quest) in saved.Quests.ToArray())
        {
            if (quest.Completed)
                FixNotBornedQuests(name);
            else
                Add(name);
        }
    }

    /// <returns>Null when the questline has it already, or had it.</returns>
    public ObjectQuest? Add(string name)
    {
        if (FindQuest(name) is not null || SaveFacade.Quests.GetQuest(QuestLineName, name) is { Completed: true })
            return null;
        var quest = new ObjectQuest(new TokenQuest { Item = name }, questLine);
        quest.OnQuestStarted += (token, started) => OnQuestStarted?.Invoke(token, started);
        quest.OnQuestChanged += (token, changed) => OnQuestChanged?.Invoke(token, changed);
        quest.OnQuestCompleted += (token, completed) => OnQuestCompleted?.Invoke(token, completed);
        quest.OnTaskChanged += (task, token, owner) => OnTaskChanged?.Invoke(task, token, owner);
        quest.OnTaskCompleted += (task, token, owner) => OnTaskCompleted?.Invoke(task, token, owner);
        _quests.Add(quest);
        return quest;
    }

    public ObjectQuest? FindQuest(string name) => _quests.Find(quest => quest.Name == name);

    /// <summary>The first one that is not completed.</summary>
    public ObjectQuest? FindOpen() => _quests.Find(static quest => !quest.IsCompleted);

    public void Remove(ObjectQuest quest)
    {
        _quests.Remove(quest);
        quest.Destroy();
    }

    /// <summary>Starts all that wait, and those that come with them.</summary>
    public void Run()
    {
        while (_quests.Find(static quest => !quest.IsStarted) is { } waiting)
            waiting.Run();
        TryCompleteEmptyList();
    }

    public void Destroy()
    {
        _quests.ForEach(static quest => quest.Destroy());
        _quests.Clear();
    }

    public IEnumerator<ObjectQuest> GetEnumerator() => _quests.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The game ended between the last quest and the end of its questline.</summary>
    private void TryCompleteEmptyList()
    {
        if (_quests.Count > 0 || SaveFacade.Quests.GetQuestLine(QuestLineName) is not { Completed: false, Cleared: false } saved)
            return;
        if (saved.Quests.Keys.Any(static name => JConfigQuest.Find(name) is { FinishesQuestline: true }))
            GlobalQuestManager.Instance.FindQuestLine(QuestLineName)?.Finish();
    }

    /// <summary>The quests that should have followed a completed one. The save lacks them when the config has got them since.</summary>
    private void FixNotBornedQuests(string questName)
    {
        foreach (string name in JConfigQuest.Find(questName)?.BornList ?? [])
        {
            if (SaveFacade.Quests.GetQuest(name) is not null)
                continue;
            BugTrack.NotifyError(BugData.Get(this).Add($"{name} is not borned by {questName} fixed after reload"));
            Add(name)?.Run();
        }
    }
}
