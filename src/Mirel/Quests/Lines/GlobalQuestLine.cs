/*
 * Leads a questline from Locked through Available or straight to Active, and on to Complete or
 * Expired. Run restores the state from the save, lets an overdue questline expire, and then
 * continues its quests, cleans up or waits for the activation events. Those events end in Accept
 * for main and daily questlines and in SetAvailable for the others, where Accept follows later.
 * QuestList reports what its quests and tasks do to the private and protected handlers here, which
 * write the save before they raise the questline's own events. CurrentState lives in memory, so a
 * change that must outlast a restart has to reach the save too.
 */
using System.Globalization;
using GameCore.Scripting;

namespace Mirel.Quests;

public delegate void CallHandlerQuestLine(GlobalQuestLine questLine);

/// <summary>
/// A questline: it waits for its events, starts its quests, may run out of time and be prolonged, and ends with a quest that
/// finishes it. Each step is kept in the save.
/// </summary>
[LogSegment(LogSegment.gameplay)]
public partial class GlobalQuestLine : IQuestLine
{
    /// <summary>
    /// Null until the questline first waits for its events; then kept and used again, also after
    /// CleanUp.
    /// </summary>
    private EventChecker? _activationEventChecker;

    /// <summary>Its events have come before its time.</summary>
    private bool _isDelayedActivation;

    protected GlobalQuestLine(TokenQuestLine settings, JConfigGlobalQuestLine config, QuestLineTypeEnum type)
    {
        (QuestLineSettings, QuestLine, Type) = (settings, config, type);
        QuestList = new ObjectQuestList(config);
        // The handlers are attached before Init, so that nothing raised from there on is missed.
        QuestList.OnQuestChanged += QuestChanged;
        QuestList.OnQuestStarted += QuestStarted;
        QuestList.OnQuestCompleted += QuestCompleted;
        QuestList.OnTaskChanged += TaskChanged;
        QuestList.OnTaskCompleted += TaskCompleted;
        QuestList.Init();
    }

    public event CallHandlerQuest? OnQuestStarted;

    public event CallHandlerQuest? OnQuestChanged;

    public event CallHandlerQuest? OnQuestCompleted;

    public event CallHandlerTask? OnTaskChanged;

    public event CallHandlerTask? OnTaskCompleted;

    public event CallHandlerQuestLine? OnQuestLineAvailable;

    public event CallHandlerQuestLine? OnQuestLineWithdrawn;

    public event CallHandlerQuestLine? OnQuestLineStarted;

    public event CallHandlerQuestLine? OnQuestLineCompleted;

    public event CallHandlerQuestLine? OnQuestLineExpired;

    public event CallHandlerQuestLine? OnQuestLineProlong;

    public ObjectQuestList QuestList { get; }

    public JConfigGlobalQuestLine QuestLine { get; }

    public TokenQuestLine QuestLineSettings { get; }

    public QuestLineTypeEnum Type { get; }

    /// <summary>
    /// Locked until Run has looked into the save or the questline is accepted or made available.
    /// </summary>
    public QuestLineStateEnum CurrentState { get; private protected set; } = QuestLineStateEnum.Locked;

    public bool IsAvailable => CurrentState == QuestLineStateEnum.Available;

    public bool IsActive => CurrentState == QuestLineStateEnum.Active;

    public bool IsExpired => CurrentState == QuestLineStateEnum.Expired;

    /// <summary>The player has not looked at it yet.</summary>
    public bool IsNew => IsAvailable && !SaveFacade.Quests.IsQuestLineViewed(Name);

    /// <summary>With "quest_lines/".</summary>
    public string Name => QuestLine.Self ?? "";

    /// <summary>
    /// ContainsQuest and ContainsLocation look for this text inside other names, so a questline
    /// whose short name is part of another's also matches that one's quests.
    /// </summary>
    public string ShortName => Name.Replace(JConfigGlobalQuestLine.CONFIG_PATH, "");

    /// <summary>
    /// Null when the save has no record of it, as before the first start or after a reset. It is
    /// looked up at each use, so take it into a local when several fields belong together.
    /// </summary>
    protected TokenCachedQuestLine? Saved => SaveFacade.Quests.GetQuestLine(Name);

    /// <summary>Null, and reported, when the questline has no config of its own.</summary>
    public static GlobalQuestLine? Create(TokenQuestLine settings, QuestLineTypeEnum type)
    {
        if (ConfigManager.FindConfig<JConfigGlobalQuestLine>(settings.Item) is not { } config)
        {
            ReportMissing(settings.Item, type);
            return null;
        }
        // Has to precede the constructor, which already builds the quest list from this config.
        config.SetType(type);
        return type == QuestLineTypeEnum.DailyQuestLine ? new DailyQuestLine(settings, config) : new GlobalQuestLine(settings, config, type);
    }

    /// <summary>Goes on where the save is.</summary>
    public virtual void Run()
    {
        InitState();
        // Comes after InitState, which supplies the state it judges, and before the switch: a
        // questline whose time ran out while the game was closed is then cleaned up instead of
        // continued.
        TryExpireQuestline();
        switch (CurrentState)
        {
            case QuestLineStateEnum.Complete or QuestLineStateEnum.Expired:
                CleanUp();
                break;
            case QuestLineStateEnum.Active:
                QuestList.Run();
                break;
            default:
                // Reached with Locked, since InitState doesn't restore Available: an offer that
                // wasn't accepted waits for its events again after a restart.
                RunActivationEvents();
                break;
        }
    }

    public void Start() => Accept();

    public void Accept()
    {
        // A second press.
        if (IsActive)
        {
            if (CheckIfExpired())
                CurrentState = QuestLineStateEnum.Expired;
            return;
        }
        new TrackClusterProgressCommand(TrackClusterProgressCommand.ClusterProgressType.Start, this).Execute();
        // Must come before the next step, which relies on the save having a record of this
        // questline.
        SaveFacade.Quests.UpdateQuestLine(QuestLineSettings);
        if (QuestLineSettings.HasTimeLimit)
            (Saved!.EndTime, Saved.Clock) = (Saved.TimeStarted + QuestLineSettings.DurationSec, OwnClock.Start());
        BugTrack.AddGameMeta("Last Started Questline", Name);
        // Set before the quests run, because GetActiveQuests returns nothing for a questline that
        // isn't active.
        CurrentState = QuestLineStateEnum.Active;
        QuestList.Run();
        // Read back through GetEndTime, which a derived class may override, and before
        // PlanReminder, which needs it.
        EndTime = GetEndTime();
        PlanReminder();
        OnQuestLineStarted?.Invoke(this);
    }

    public void SetAvailable()
    {
        // Kept in memory alone; the save learns of the questline when it is accepted.
        CurrentState = QuestLineStateEnum.Available;
        OnQuestLineAvailable?.Invoke(this);
    }

    /// <summary>Its time has come: makes up for events that came before.</summary>
    public void TryDeleyedActivation()
    {
        if (!_isDelayedActivation || !QuestLineSettings.IsAvailable)
            return;
        // Cleared first, so that a further call doesn't offer the questline again.
        _isDelayedActivation = false;
        SetAvailable();
    }

    public void Finish()
    {
        // Set first, so that TryExpireQuestline has no active questline left to expire and all the
        // calls below see it as complete.
        CurrentState = QuestLineStateEnum.Complete;
        new TrackClusterProgressCommand(TrackClusterProgressCommand.ClusterProgressType.Finish, this).Execute();
        SaveFacade.Quests.CompleteQuestLine(QuestLineSettings);
        // Stops the quests before the windows, the signal and the event, whose receivers may
        // already start something else.
        CleanUp();
        if (Type is QuestLineTypeEnum.SideQuestLine or QuestLineTypeEnum.SpecialQuestLine)
            Celebrate();
        SignalsContext.Dispatch(EventEnum.QuestLineComplete, Name);
        // The reminder planned at the start or on prolonging would otherwise still announce an end
        // that no longer matters.
        NotificationManager.RemoveQuestlineExpireNotification(Name);
        OnQuestLineCompleted?.Invoke(this);
    }

    /// <summary>Tells the player that it is complete, also after a restart.</summary>
    public void Celebrate()
    {
        // No alternative to the finish window: when all side questlines are done both calls are
        // made, this one first.
        if (GlobalQuestManager.Instance.IsAllSideQuestsFinished())
            QuestNeighbours.Windows.ShowAllSideQuestlinesCompleted();
        QuestNeighbours.Windows.ShowFinish(this);
    }

    /// <summary>Adds a quest to the questline, unless it had it already.</summary>
    public void StartQuest(string name) => QuestList.Add(name)?.Run();

    public void RestartQuest(string quest)
    {
        // The live quest has to leave the list and its progress the save before StartQuest, which
        // does nothing for a quest the list still holds.
        if (FindQuest(quest) is { } live)
            QuestList.Remove(live);
        SaveFacade.Quests.ResetQuest(Name, quest);
        StartQuest(quest);
    }

    public ObjectQuest? FindQuest(string quest) => QuestList.FindQuest(quest);

    /// <summary>
    /// Empty in any state but Active, whatever the list holds. The result is a new list, so callers
    /// may start or finish quests while walking through it.
    /// </summary>
    public List<ObjectQuest> GetActiveQuests() => IsActive ? [.. QuestList.Where(static quest => quest.IsActive)] : [];

    /// <exception cref="NotSupportedException">There is none.</exception>
    public ObjectQuest GetActiveQuest() =>
        GetActiveQuests() is [var first, ..]
            ? first
            : throw new NotSupportedException($"Can't load actual location for Questline {ShortName} - no active questlines ");

    /// <summary>By its name, or because the config says so.</summary>
    public bool ContainsQuest(string questName) => questName.Contains(ShortName) || QuestLine.Cleanup?.Quests?.Contains(questName) == true;

    /// <inheritdoc cref="ContainsQuest"/>
    public bool ContainsLocation(string? locationName) =>
        locationName.IsFilled() && (locationName.Contains(ShortName) || QuestLine.Cleanup?.Locations?.Contains(locationName) == true);

    /// <summary>The player may see it in the list of questlines.</summary>
    public bool IsVisible() =>
        StartedAndCanBeProlonged() || CurrentState == QuestLineStateEnum.Complete || Type == QuestLineTypeEnum.MainQuestLine || QuestLineSettings.IsAvailable;

    /// <summary>
    /// The saved end outlives expiry, so an expired questline that can be prolonged remains visible
    /// to the player.
    /// </summary>
    public bool StartedAndCanBeProlonged() => Saved is { EndTime: not null } && QuestLineSettings.CanBeProlonged;

    /// <summary>So many of its quests are done as it wants.</summary>
    public bool CheckMaxQuestQuantity() => (Saved?.GetCompletedQuestsCount ?? 0) >= QuestLine.Quantity;

    /// <summary>Questline, quest and task, for reports.</summary>
    public string GetTaskPath(TokenTask task, ObjectQuest quest) =>
        $"{ShortName}/{quest.ShortName}/{(task.Name.IsFilled() ? task.Name : task.Id.ToString(CultureInfo.InvariantCulture))}";

    /// <summary>
    /// Evaluated when walked through, so it shows the quests in the list at that moment.
    /// </summary>
    public IEnumerable<TokenLibObject> GetReferencedImages() => QuestList.SelectMany(static quest => quest.GetReferencedImages());

    /// <summary>Nothing of it goes on.</summary>
    public virtual void CleanUp()
    {
        // Run also calls this for a questline that has already been cleaned up on expiry, so each
        // step has to bear repetition. The state is left to the caller.
        QuestList.Destroy();
        _activationEventChecker?.CleanUp();
        // Otherwise TryDeleyedActivation could later offer a questline that has ended.
        _isDelayedActivation = false;
    }

    public override string ToString() => $"{Name} ({CurrentState})";

    protected virtual void QuestStarted(TokenQuest quest, ObjectQuest questConfig)
    {
        // Saved before the event, so that listeners find the quest in the save.
        SaveFacade.Quests.ChangeQuest(Name, quest.Item, completed: false);
        OnQuestStarted?.Invoke(quest, questConfig);
    }

    protected virtual void QuestCompleted(TokenQuest quest, ObjectQuest questConfig)
    {
        SaveFacade.Quests.ChangeQuest(Name, quest.Item, completed: true);
        OnQuestCompleted?.Invoke(quest, questConfig);
        // The next quests start once this one is saved as complete and the listeners know. Those
        // the questline already has are passed over, and a quest without config brings none.
        foreach (string born in questConfig.Config?.BornList ?? [])
            StartQuest(born);
        new TrackQuestProgressCommand(questConfig.Name, TrackQuestProgressCommand.QuestTrackingCommand.Finish).Execute();
    }

    private static void ReportMissing(string questline, QuestLineTypeEnum type)
    {
        // The report tells whether a player was in the middle of it. A record that isn't completed
        // counts as running, even if it has expired.
        var saved = SaveFacade.Quests.GetQuestLine(questline);
        BugTrack.NotifyError(BugData.Get(typeof(GlobalQuestLine))
            .Add($"Can't find config for questline '{questline}'!")
            .AddTabMeta("info", "type", $"{type}")
            .AddTabMeta("info", "progress", saved is null ? "none" : saved.Completed ? "completed" : "running")
            .AddTabMeta("info", "quest_lines provider", ConfigManager.GetProviderOf(JConfigGlobalQuestsInfo.CONFIG_NAME)));
    }

    private void InitState()
    {
        if (Saved is not { } saved)
        {
            CurrentState = QuestLineStateEnum.Locked;
            return;
        }
        // Completion outranks expiry: a record with both marks gives Complete.
        CurrentState = saved.Completed ? QuestLineStateEnum.Complete : saved.Expired ? QuestLineStateEnum.Expired : QuestLineStateEnum.Active;
        if (IsActive)
            BugTrack.AddGameMeta("Last Started Questline", Name);
        // Needs the state set above, as IsVisible looks at it. A cleared questline that the player
        // can't see is forgotten, and may begin anew with its events; one that is still visible
        // keeps its record.
        if (IsVisible() || !saved.Cleared)
            return;
        SaveFacade.Quests.ResetQuestline(Name);
        CurrentState = QuestLineStateEnum.Locked;
    }

    private void RunActivationEvents() =>
        (_activationEventChecker ??= new EventChecker()).CallWhenMet(QuestLineSettings.ActivationEventsList, ActivationEventHandler);

    /// <summary>
    /// Main and daily questlines start without asking. Any other is offered if its settings allow
    /// it now. If not, it stays Locked with the flag set, and TryDeleyedActivation offers it once
    /// they do.
    /// </summary>
    private void ActivationEventHandler()
    {
        if (Type is QuestLineTypeEnum.MainQuestLine or QuestLineTypeEnum.DailyQuestLine)
            Accept();
        else if (QuestLineSettings.IsAvailable)
            SetAvailable();
        else
            _isDelayedActivation = true;
    }

    private void QuestChanged(TokenQuest quest, ObjectQuest questConfig)
    {
        SaveFacade.Quests.ChangeQuest(Name, quest.Item, completed: false);
        OnQuestChanged?.Invoke(quest, questConfig);
    }

    private void TaskChanged(ObjectTask task, TokenQuest quest, ObjectQuest questConfig)
    {
        // Carries the progress within the task, so that it can go on from there after a restart.
        SaveTask(quest, new TokenCachedTask { Id = task.Config.Id, Events = task.Config.EventList, ScriptCount = task.ScriptCount });
        OnTaskChanged?.Invoke(task, quest, questConfig);
    }

    private void TaskCompleted(ObjectTask task, TokenQuest quest, ObjectQuest questConfig)
    {
        // A finished task needs no progress, so the record leaves out events and script count. The
        // panels and the save get the same one.
        var record = new TokenCachedTask { Id = task.Config.Id, Completed = true };
        QuestNeighbours.Panels.RegisterTask(quest.Item, record);
        SaveTask(quest, record);
        OnTaskCompleted?.Invoke(task, quest, questConfig);
        new TrackTaskCommand(GetTaskPath(task.Config, questConfig), questConfig.Name, TrackTaskCommand.State.Finish, stageId: 0).Execute();
    }

    private void SaveTask(TokenQuest quest, TokenCachedTask record) =>
        SaveFacade.Quests.SaveTask(Name, quest.Item, record.Id.ToString(CultureInfo.InvariantCulture), record);
}
