using GameCore.Scripting;
using KontagentCustomEvents;

namespace Mirel.Quests;

public delegate void CallHandlerQuest(TokenQuest quest, ObjectQuest questConfig);

/// <summary>A quest of a questline: waiting, running or completed.</summary>
[LogSegment(LogSegment.gameplay)]
public sealed class ObjectQuest(TokenQuest quest, JConfigGlobalQuestLine questLine) : IQuest
{
    public event CallHandlerQuest? OnQuestStarted;

    /// <summary>A task is done, and others are left.</summary>
    public event CallHandlerQuest? OnQuestChanged;

    public event CallHandlerQuest? OnQuestCompleted;

    public event CallHandlerTask? OnTaskChanged;

    public event CallHandlerTask? OnTaskCompleted;

    public TokenQuest Quest { get; } = quest;

    public JConfigGlobalQuestLine QuestLine { get; } = questLine;

    /// <summary>Null until it starts.</summary>
    public JConfigQuest? Config { get; private set; }

    /// <inheritdoc cref="Config"/>
    public ObjectTaskList? TaskList { get; private set; }

    /// <summary>It was told to finish before it began.</summary>
    public bool MarkToFinish { get; private set; }

    public bool IsStarted { get; private set; }

    public bool IsCompleted { get; private set; }

    public bool IsActive => IsStarted && !IsCompleted;

    public string Name => Quest.Item;

    public string ShortName => Name.Replace(JConfigQuest.CONFIG_PATH, "");

    /// <summary>A completed quest as the save has it, of which nobody has seen the reward yet.</summary>
    public static ObjectQuest? FindWithUnseenReward(JConfigGlobalQuestLine questLine, Predicate<JConfigQuest> isWanted)
    {
        var saved = SaveFacade.Quests.GetQuestLine(questLine.Self ?? "")?.Quests ?? [];
        foreach (var (name, record) in saved)
        {
            if (record is { Completed: true, IsRewardShown: false } && JConfigQuest.Find(name) is { } config && isWanted(config))
                return Restore(new TokenQuest { Item = name }, questLine, config);
        }
        return null;
    }

    /// <summary>What can be done first; null when nothing is left to do.</summary>
    public ObjectTask? FindNextTask() => TaskList?.FirstOrDefault(task => !task.IsComplete && task.IsOpened(this));

    public void Run()
    {
        if (IsStarted)
            return;
        IsStarted = true;
        Config = JConfigQuest.Find(Name);
        if (Config is null)
        {
            BugTrack.NotifyError(BugData.Get(this).Add($"There is no quest {Name} of questline {QuestLine.Self}"));
            return;
        }
        TaskList = new ObjectTaskList(Config, QuestLine.Self ?? "", Quest);
        TaskList.OnTaskChanged += task => OnTaskChanged?.Invoke(task, Quest, this);
        TaskList.OnTaskCompleted += TaskCompleted;
        TaskList.OnTaskListCompleted += _ => CompleteQuest();
        // Some tasks are done as soon as they are known.
        if (SaveFacade.Quests.GetQuest(Name) is null)
            new TrackQuestProgressCommand(Name, TrackQuestProgressCommand.QuestTrackingCommand.Start).Execute();
        TaskList.Init();
        SignalsContext.Dispatch(EventEnum.QuestStart, Name);
        SignalsContext.Dispatch(EventEnum.QuestActive, Name);
        OnQuestStarted?.Invoke(Quest, this);
        if (MarkToFinish || TaskList.IsCompleted)
            CompleteQuest();
    }

    /// <summary>Of a task that was open when the quest started.</summary>
    public IQuestTask? GetTask(int id) => TaskList?.FirstOrDefault(task => task.Config.Id == id);

    public void Finish()
    {
        if (!IsStarted)
        {
            MarkToFinish = true;
            return;
        }
        FinishAllTasks(complete: true);
        if (TaskList is not null)
            CompleteQuest();
    }

    /// <inheritdoc cref="ObjectTask.Finish"/>
    public void FinishAllTasks(bool complete)
    {
        if (TaskList is null)
        {
            Log.Error(this, "Can't finish all tasks, because TaskList is null.");
            return;
        }
        TaskList.FinishAll(complete);
        if (!complete)
            DispatchQuestComplete();
    }

    /// <summary>With "location/".</summary>
    public string GetActualLocation() =>
        JConfigQuest.Find(Name)?.Location is { Length: > 0 } own ? own : QuestLine.DefaultLocation;

    /// <summary>All pictures that its windows will show.</summary>
    public IEnumerable<TokenLibObject> GetReferencedImages()
    {
        if (JConfigQuest.Find(Name) is not { } config)
            return [];
        return config.TaskList.Select(static task => task.Icon)
            .Concat(config.RewardList.Select(static reward => reward.Item.IsFilled() ? TokenLibObject.GetFromConfig(reward.Item) : null))
            .Append(config.Lib?.Visual)
            .OfType<TokenLibObject>();
    }

    public void Destroy() => TaskList?.Destroy();

    public override string ToString() => Name;

    /// <summary>Only to be looked at: nothing starts, and nobody hears of it.</summary>
    private static ObjectQuest Restore(TokenQuest completed, JConfigGlobalQuestLine questLine, JConfigQuest config) => new(completed, questLine)
    {
        Config = config,
        TaskList = new ObjectTaskList(config, questLine.Self ?? "", completed),
        IsStarted = true,
        IsCompleted = true,
    };

    private void TaskCompleted(ObjectTask task)
    {
        bool isMoreLeft = TaskList!.GetFirstActiveTask() is not null;
        OnTaskCompleted?.Invoke(task, Quest, this);
        if (isMoreLeft)
            OnQuestChanged?.Invoke(Quest, this);
    }

    /// <summary>No save has the reward without the completion, or the other way round.</summary>
    private void CompleteQuest()
    {
        if (IsCompleted)
            return;
        IsCompleted = true;
        SaveFacade.Instance.KeepTogether(() =>
        {
            PortfolioManager.Instance.AddItemsWithoutDrop(Config!.RewardList, "Quest RewardList for " + Name, ItemTypeEnum.GRIND);
            new TrackInventoryReceivePrizeListCommand<TokenReward>(Config.RewardList, PrizeSourceType.Quest, Name).Execute();
            OnQuestCompleted?.Invoke(Quest, this);
        });
        DispatchQuestComplete();
    }

    private void DispatchQuestComplete() => SignalsContext.Dispatch(EventEnum.QuestComplete, Name);
}
