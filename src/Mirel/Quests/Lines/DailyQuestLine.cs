namespace Mirel.Quests;

/// <summary>
/// Gives one quest at a time, drawn by lot from its open lists. Each has its own time, and the next comes when that is over.
/// A completed quest pays at once and is celebrated when the player is free. When all have been used, all open again.
/// </summary>
public sealed class DailyQuestLine : GlobalQuestLine
{
    private readonly List<string> _availableQuests = [];
    private readonly List<EventChecker> _waiting = [];
    private bool _isCelebrating;

    public DailyQuestLine(TokenQuestLine settings, JConfigGlobalQuestLine config) : base(settings, config, QuestLineTypeEnum.DailyQuestLine)
    {
        Instance = this;
        WaitFor(config.ActivationEventsList, Enable);
    }

    /// <summary>The one made last.</summary>
    public static DailyQuestLine? Instance { get; private set; }

    public bool IsEnabled { get; private set; }

    /// <summary>Of the current quest.</summary>
    public override int? EndTime => Daily.LastQuestStartTime + Daily.LastQuestDuration;

    private static DailyQuestsEntry Daily => SaveFacade.DailyQuests;

    private ObjectQuest? CurrentQuest => QuestList.FindOpen();

    private bool IsCanStartNextQuest =>
        QuestList.Count == 0 && _availableQuests.Count > 0 && !Daily.DelayedQuest.IsFilled() && (Daily.LastQuestStartTime < 1 || TimeLeft < 1);

    public override void Run()
    {
        if (IsEnabled)
            base.Run();
    }

    /// <summary>The questline itself never expires; its quests end and begin here.</summary>
    public override void TryExpireQuestline()
    {
        if (!IsEnabled)
            return;
        // No quest lasts longer than its time, even after the clock was set back.
        if (Daily.LastQuestStartTime > SynchronousDateTime.UtcNowTimeStamp)
            Daily.LastQuestStartTime = SynchronousDateTime.UtcNowTimeStamp;
        CheckQuestExpiration();
        if (IsCanStartNextQuest)
            StartNextQuest();
        else if (_availableQuests.Count == 0)
            ReopenAllQuests();
    }

    /// <summary>Tasks that hold by now are done.</summary>
    public void CheckCompletion()
    {
        if (!ObjectScene.IsInsideM3Level())
            CurrentQuest?.TaskList?.CheckAll();
    }

    /// <summary>Celebrates the completed quest, also one from before a restart.</summary>
    public void CheckDelayedQuest()
    {
        if (_isCelebrating || Daily.DelayedQuest is not { Length: > 0 } name || ObjectScene.IsInsideM3Level())
            return;
        if (JConfigQuest.Find(name) is not { } quest)
        {
            PutAway(name);
            return;
        }
        _isCelebrating = true;
        QuestNeighbours.Windows.ShowDailyReward(quest, () =>
        {
            _isCelebrating = false;
            PutAway(name);
        });
    }

    /// <param name="time">In Unix seconds; below 0 for now.</param>
    public static void SetQuestStartTime(int time) => Daily.LastQuestStartTime = time < 0 ? SynchronousDateTime.UtcNowTimeStamp : time;

    /// <param name="time">In seconds; below 0 for the quest's own.</param>
    public void SetQuestDuration(int time)
    {
        if (time >= 0)
            Daily.LastQuestDuration = time;
        else if (CurrentQuest?.Config is { } quest)
            Daily.LastQuestDuration = quest.Duration;
    }

    /// <summary>The current quest has all its time again.</summary>
    public void ResetEndTime()
    {
        SetQuestStartTime(-1);
        SetQuestDuration(-1);
    }

    public override void CleanUp()
    {
        base.CleanUp();
        _waiting.ForEach(static checker => checker.CleanUp());
    }

    protected override int? GetEndTime() => EndTime;

    /// <summary>One that follows another, or with which the questline begins, has all its time, too.</summary>
    protected override void QuestStarted(TokenQuest quest, ObjectQuest questConfig)
    {
        if (Saved?.GetQuest(quest.Item) is null)
            BeginDay(questConfig.Config!);
        base.QuestStarted(quest, questConfig);
    }

    protected override void QuestCompleted(TokenQuest quest, ObjectQuest questConfig)
    {
        Daily.DelayedQuest = quest.Item;
        NotificationManager.RemoveQuestlineExpireNotification(Name);
        base.QuestCompleted(quest, questConfig);
        InterfaceNeighbours.News.ProcessAutoShowingWindows();
    }

    /// <summary>Without any conditions it never comes to that.</summary>
    private void WaitFor(List<TokenEvent>? conditions, Action whenMet)
    {
        if (conditions is not { Count: > 0 })
            return;
        var checker = new EventChecker();
        _waiting.Add(checker);
        checker.CallWhenMet(conditions, whenMet);
    }

    private void Enable()
    {
        IsEnabled = true;
        foreach (var list in QuestLine.DailyLists)
            WaitFor(list.ActivationEventsList, () => Open(list.Quests));
        // During the start the manager runs all questlines afterwards.
        if (GlobalQuestManager.HasInstance() && GlobalQuestManager.Instance.Initialized)
            Run();
    }

    private void Open(IEnumerable<string> quests)
    {
        var used = Daily.GetCompletedQuestsList();
        _availableQuests.AddRange(quests.Except(_availableQuests).Except(used));
    }

    private void StartNextQuest()
    {
        string name = _availableQuests[Luck.Source.Next(_availableQuests.Count)];
        if (JConfigQuest.Find(name) is not { } config || QuestList.Add(name) is null)
        {
            _availableQuests.Remove(name);
            return;
        }
        // Before its tasks look at the present state.
        BeginDay(config);
        Run();
    }

    private static void BeginDay(JConfigQuest quest)
    {
        (Daily.LastQuestStartTime, Daily.LastQuestDuration) = (SynchronousDateTime.UtcNowTimeStamp, quest.Duration);
        Daily.ResetDailyParams();
    }

    /// <summary>What was done until then counts. Nobody can tell before all questlines run.</summary>
    private void CheckQuestExpiration()
    {
        if (CurrentQuest is not { IsStarted: true } quest || Daily.DelayedQuest.IsFilled() || !IsActive)
            return;
        if (quest.Config is null)
        {
            // The content no longer has it: the next one need not wait.
            PutAway(quest.Name);
            Daily.LastQuestStartTime = 0;
            return;
        }
        if (!CheckIfExpired() || !GlobalQuestManager.Instance.Initialized)
            return;
        CheckCompletion();
        if (quest.IsCompleted)
            return;
        PutAway(quest.Name);
        QuestNeighbours.Windows.ShowDailyQuestExpired();
    }

    private void PutAway(string quest)
    {
        if (FindQuest(quest) is { } live)
            QuestList.Remove(live);
        SaveFacade.Quests.ResetQuest(Name, quest);
        Daily.AddCompletedQuest(quest, SynchronousDateTime.UtcNowTimeStamp);
        Daily.ResetDailyParams();
        Daily.DelayedQuest = null;
        _availableQuests.Remove(quest);
    }

    private void ReopenAllQuests()
    {
        _availableQuests.AddRange(Daily.GetCompletedQuestsList());
        if (_availableQuests.Count > 0)
            Daily.ResetQuests();
    }
}
