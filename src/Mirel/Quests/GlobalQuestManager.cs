namespace Mirel.Quests;

/// <summary>
/// Owns all questlines: side, main, special and daily ones, in the order of their list. It runs them, and tells the game what
/// happens in them.
/// </summary>
public sealed partial class GlobalQuestManager : MBSingleton<GlobalQuestManager>
{
    /// <summary>In seconds; less than what news leave the player after a window.</summary>
    private const float TimeToCatchUp = 0.15f;

    private readonly List<GlobalQuestLine> _questLines = [];

    /// <summary>Side and special ones whose time had not come at the start.</summary>
    private readonly List<GlobalQuestLine> _delayedLines = [];

    private QuestlineSkipper? _qLineSkipper;

    public event CallHandlerQuest? QuestStarted;

    public event CallHandlerQuest? QuestChanged;

    public event CallHandlerQuest? QuestCompleted;

    public event CallHandlerQuestLine? QuestLineAvailable;

    public event CallHandlerQuestLine? QuestLineStarted;

    public event CallHandlerQuestLine? QuestLineCompleted;

    public event CallHandlerQuestLine? QuestLineExpired;

    public event CallHandlerQuestLine? QuestLineProlong;

    public event CallHandlerQuestLine? QuestLineViewed;

    /// <summary>After each of the events above but the last one, and when a season ends before the player has accepted its questline.</summary>
    public event CallHandlerQuestLine? QuestLineStateChanged;

    /// <summary>Progress is passed over: no windows open meanwhile.</summary>
    public static bool IsSkippingNow => HasInstance() && Instance._qLineSkipper is not null;

    public JConfigGlobalQuestsInfo Config => field ??= ConfigManager.GetConfigOrDefault<JConfigGlobalQuestsInfo>(JConfigGlobalQuestsInfo.CONFIG_NAME);

    public JConfigMonetizationQuests MonetizationQuestsCfg =>
        field ??= ConfigManager.GetConfigOrDefault<JConfigMonetizationQuests>(JConfigMonetizationQuests.CONFIG_NAME);

    public IReadOnlyList<GlobalQuestLine> QuestLines => _questLines;

    /// <summary>Until then no task is completed by the state of the game alone.</summary>
    public bool Initialized { get; private set; }

    public ObjectQuest? LastFinishedQuest { get; private set; }

    public void InitAndRunQuestLines()
    {
        if (Initialized)
            return;
        if (!ConfigManager.IsConfigExist(JConfigGlobalQuestsInfo.CONFIG_NAME))
            Log.Error(this, $"Quest line global config {JConfigGlobalQuestsInfo.CONFIG_NAME} load error!");
        InitQuestlines(Config.SideLines, QuestLineTypeEnum.SideQuestLine);
        InitQuestlines(Config.MainLines, QuestLineTypeEnum.MainQuestLine);
        InitQuestlines(Config.SpecialLines, QuestLineTypeEnum.SpecialQuestLine);
        InitQuestlines(Config.DailyLines, QuestLineTypeEnum.DailyQuestLine);
        RunQuestLines();
        Initialized = true;
        new TrackActiveLinesCountCommand().Execute();
    }

    public void RunQuestLines()
    {
        foreach (var questLine in _questLines)
        {
            if (!questLine.IsActive)
                questLine.Run();
        }
    }

    /// <summary>A place has been loaded: what holds there already counts.</summary>
    public void CheckActiveQuestsForComplete()
    {
        foreach (var quest in GetActiveQuests())
        {
            if (quest.TaskList is { IsCompleted: false } tasks)
                tasks.CheckAll();
            else
                quest.Finish();
        }
    }

    /// <summary>The player has looked at it.</summary>
    public void SetQuestLineViewed(GlobalQuestLine questLine)
    {
        if (!questLine.IsAvailable)
            return;
        SaveFacade.Quests.SaveQuestLineViewed(questLine.Name);
        QuestLineViewed?.Invoke(questLine);
    }

    public void ProlongQuestline(GlobalQuestLine questLine) => questLine.Prolong();

    /// <summary>Days more, without a price.</summary>
    public void ForceProlongQuestline(GlobalQuestLine questLine, int daysCount)
    {
        questLine.ForceProlong(daysCount);
        Tell(null, questLine);
    }

    /// <summary>The player is free for news of the daily quests.</summary>
    public static void CheckDailyQuestLine()
    {
        if (DailyQuestLine.Instance is not { IsEnabled: true } daily)
            return;
        daily.CheckCompletion();
        daily.CheckDelayedQuest();
    }

    /// <summary>Completed main questlines pay in a window of their own, one at a time, after their last scene.</summary>
    public void ShowQuestlineRewardWindowIfNeed(Action? endAction)
    {
        foreach (var questLine in GetQuestLines(QuestLineStateEnum.Complete, QuestLineTypeEnum.MainQuestLine))
        {
            if (SaveFacade.UserInfo.IsHouseEnded(questLine.Name) || IsLastSceneElsewhere(questLine))
                continue;
            if (questLine.QuestLine.RewardList.Count > 0)
            {
                QuestNeighbours.Windows.ShowQuestlineEnd(questLine.QuestLine, endAction);
                return;
            }
            SaveFacade.UserInfo.EndHouse(questLine.Name);
        }
        endAction?.Invoke();
    }

    /// <summary>Takes the player to where the main story goes on: some questlines begin only there.</summary>
    public void GotoActualLocation()
    {
        if (GetActiveQuests(QuestLineTypeEnum.MainQuestLine) is [var quest, ..])
            LoadLocationCommand.CreateAndExecute(quest.GetActualLocation());
        else if (GetQuestLines(QuestLineStateEnum.Locked, QuestLineTypeEnum.MainQuestLine) is [var next, ..])
            LoadLocationCommand.CreateAndExecute(next.QuestLine.DefaultLocation);
    }

    /// <summary>
    /// Shows what the task is about, with its price, or what has to go before the player gets there. For what levels bring, the
    /// next one lies ready instead, and a recipe in the cauldron. What stands elsewhere takes the player there.
    /// </summary>
    public void FocusOnTaskTarget(TokenTask task)
    {
        if (task.CraftedItem is { } wanted)
            SaveFacade.UserInfo.PreferCraftableItem = wanted;
        if (!TryLeadTo(task))
            StartRoutine(LeadLater(task, ObjectScene.GetCurrentLocationName()));
    }

    /// <summary>
    /// The place rests behind windows: what belongs to a story that has just gone on comes right after them. On arrival there may be a
    /// scene to tell first, or news.
    /// </summary>
    /// <param name="place">Whoever is elsewhere by then isn't led on.</param>
    private IEnumerator<Wait> LeadLater(TokenTask task, string place)
    {
        yield return Wait.Seconds(TimeToCatchUp);
        ObjectScene.WhenFree(() =>
        {
            if (ObjectScene.GetCurrentLocationName() == place && FindQuestOf(task) is not null && !TryLeadTo(task))
                BugTrack.NotifyError(BugData.Get(this).Add($"No target location object found for task [{task.Name}]"));
        });
    }

    private bool TryLeadTo(TokenTask task)
    {
        if (FindOtherPlace(task) is { } place)
        {
            Loom.CallInNextFrame(() => LoadLocationCommand.CreateAndExecute(place, _ => StartRoutine(LeadLater(task, place))));
        }
        else if (FindTaskAim(task) is { } target)
        {
            PointingHand.LeadTo(target);
        }
        else if (task.IsAboutLevels)
        {
            // The window that leads there closes first.
            Loom.CallInNextFrame(static () => M3LevelController.StartCurrentM3Level());
        }
        else
        {
            return false;
        }
        return true;
    }

    /// <summary>
    /// Where the player has to go first. Most things have the name of their place in their own. Of those that stand in several, any
    /// will do; only a cauldron makes nothing but what belongs to its place.
    /// </summary>
    private string? FindOtherPlace(TokenTask task)
    {
        if (task.IsAboutLevels || (task.CraftedItem is null && FindTaskAim(task) is not null))
            return null;
        string? place = task.GetTarget()?.Item?.Split('/') is [_, var owner, _] && ConfigManager.IsConfigExist(JConfigContentMap.LocationFolder + owner)
            ? JConfigContentMap.LocationFolder + owner
            : FindQuestOf(task)?.GetActualLocation();
        return place == ObjectScene.GetCurrentLocationName() ? null : place;
    }

    /// <summary>Null once the task is done.</summary>
    private ObjectQuest? FindQuestOf(TokenTask task) =>
        GetActiveQuests().Find(quest => quest.TaskList?.Any(open => open.Config == task && !open.IsComplete) == true);

    public void StartImagesPreloading() => ImageLoader.Instance.QueueImagesToLoad(
        _questLines.SelectMany(static questLine => questLine.GetReferencedImages())
            .Append(new TokenLibObject("avatar", "characters"))
            .DistinctBy(static image => image.GetPath()));

    /// <summary>Does nothing while another skip or a load goes on.</summary>
    public static void SkipToNextQuestline(QuestLineTypeEnum questlineType)
    {
        if (!IsSkippingNow && !LoadLocationCommand.IsPending() && Instance.GetActiveQuestLineCount(questlineType) > 0)
            Instance.CreateSkipper(questlineType).CheatSkipCurrent();
    }

    public static void SkipMainLineTo(string questline) => Instance.CreateSkipper(QuestLineTypeEnum.MainQuestLine).SkipTo(questline);

    public static void SkipActiveMainlineByMigration() => Instance.CreateSkipper(QuestLineTypeEnum.MainQuestLine).MigrationSkip();

    /// <summary>Conditions hear events as long as somebody waits for them.</summary>
    protected override void OnDestroyed() => _questLines.ForEach(static questLine => questLine.CleanUp());

    protected override void OnFrame()
    {
        // What ends during a level is told in the place.
        if (ObjectScene.IsSceneLoading || ObjectScene.IsInsideM3Level())
            return;
        foreach (var questLine in _questLines)
            questLine.TryExpireQuestline();
        if (_delayedLines.Exists(static questLine => questLine.QuestLineSettings.IsAppeared))
            StartDelayedLines();
    }

    private QuestlineSkipper CreateSkipper(QuestLineTypeEnum questlineType)
    {
        _qLineSkipper = new QuestlineSkipper(questlineType);
        _qLineSkipper.SkipComplete += () => _qLineSkipper = null;
        return _qLineSkipper;
    }

    private void StartDelayedLines()
    {
        foreach (var questLine in _delayedLines.FindAll(static questLine => questLine.QuestLineSettings.IsAppeared))
        {
            _delayedLines.Remove(questLine);
            questLine.TryDeleyedActivation();
            new AutoStartQuestLineCommand().Execute();
        }
    }

    private void InitQuestlines(List<TokenQuestLine> entries, QuestLineTypeEnum type)
    {
        foreach (var entry in entries)
        {
            if (GlobalQuestLine.Create(entry, type) is not { } questLine)
                continue;
            _questLines.Add(questLine);
            if (type is QuestLineTypeEnum.SideQuestLine or QuestLineTypeEnum.SpecialQuestLine && !entry.IsAppeared)
                _delayedLines.Add(questLine);
            Subscribe(questLine);
        }
    }

    private void Subscribe(GlobalQuestLine questLine)
    {
        questLine.OnTaskCompleted += static (task, quest, _) => SignalsContext.Dispatch(EventEnum.TaskComplete, quest.Item, task.Config.Id);
        questLine.OnQuestStarted += (quest, started) =>
        {
            BugTrack.AddGameMeta("Last Started Quest", quest.Item);
            QuestStarted?.Invoke(quest, started);
        };
        questLine.OnQuestChanged += (quest, changed) => QuestChanged?.Invoke(quest, changed);
        questLine.OnQuestCompleted += HandleQuestCompleted;
        questLine.OnQuestLineAvailable += available => Tell(QuestLineAvailable, available);
        questLine.OnQuestLineWithdrawn += withdrawn => Tell(null, withdrawn);
        questLine.OnQuestLineStarted += started =>
        {
            Count(started, StatParam.s_starts);
            Tell(QuestLineStarted, started);
            SignalsContext.Dispatch(EventEnum.QuestLineActive, started.Name);
        };
        questLine.OnQuestLineCompleted += completed =>
        {
            Count(completed, StatParam.s_finishes);
            Tell(QuestLineCompleted, completed);
        };
        questLine.OnQuestLineExpired += HandleQuestLineExpired;
        questLine.OnQuestLineProlong += prolonged =>
        {
            Count(prolonged, StatParam.s_prolongs);
            Tell(QuestLineProlong, prolonged);
        };
    }

    private void Tell(CallHandlerQuestLine? news, GlobalQuestLine questLine)
    {
        news?.Invoke(questLine);
        QuestLineStateChanged?.Invoke(questLine);
    }

    private void HandleQuestCompleted(TokenQuest quest, ObjectQuest completed)
    {
        if (MonetizationQuestsCfg.MainLines.Contains(quest.Item))
            Stats.Increment(StatParam.m_mquests, 1);
        if (MonetizationQuestsCfg.SideLines.Contains(quest.Item))
            Stats.Increment(StatParam.s_mquests, 1);
        QuestCompleted?.Invoke(quest, completed);
        if (completed.Config is { FinishesQuestline: true })
            FindQuestLine(completed.QuestLine.Self)?.Finish();
        MultitaskSessions.Instance.ClearSessions(completed.Name);
        LastFinishedQuest = completed;
    }

    private void HandleQuestLineExpired(GlobalQuestLine questLine)
    {
        Count(questLine, StatParam.s_timeouts);
        Tell(QuestLineExpired, questLine);
        questLine.TellTimeIsUp();
    }

    private static void Count(GlobalQuestLine questLine, StatParam statistic)
    {
        if (questLine.Type == QuestLineTypeEnum.SideQuestLine)
            Stats.Increment(statistic, 1);
    }
}
