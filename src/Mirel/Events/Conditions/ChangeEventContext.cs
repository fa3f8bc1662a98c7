namespace Events;

/// <summary>
/// Asks whether conditions hold in the present state of the game. Events that leave no state behind have no strategy here:
/// only an <see cref="EventChecker"/> that hears them can meet their conditions.
/// </summary>
public static class ChangeEventContext
{
    private const int MostTypos = 4;

    private static readonly Dictionary<string, IChangeActivationEventStrategy> ActivationEventChangeStrategyMap = CreateStrategies();

    /// <summary>Takes the conditions that hold out of the list: give it a copy of what a config has.</summary>
    /// <returns>Whether anything changed. All hold when the list is empty afterwards.</returns>
    public static bool CheckActivationEvent(List<TokenEvent> conditions) =>
        Game.Current?.HasQuit == false && CheckEventDelegate.CheckAndChangeEvents(conditions, ChangeEvent);

    /// <summary>The conditions that don't hold now. Those of the config stay as they are.</summary>
    public static List<TokenEvent> FindUnmet(List<TokenEvent>? conditions)
    {
        var left = conditions.CloneList() ?? [];
        if (left.Count > 0)
            CheckActivationEvent(left);
        return left;
    }

    public static bool ChangeEvent(TokenEvent evt) => ProcessSpecialStrategy(evt, null);

    public static bool HasSpecialStrategy(TokenEvent? evt) =>
        evt is TokenEventSegment || evt is TokenActivationEvent leaf && HasSpecialStrategy(leaf.Event);

    public static bool HasSpecialStrategy(string? evt) => evt is not null && ActivationEventChangeStrategyMap.ContainsKey(evt);

    /// <param name="signalEvt">What has just happened; null when only the state counts.</param>
    public static bool ProcessSpecialStrategy(TokenEvent? evt, GameSignalEvent? signalEvt)
    {
        switch (evt)
        {
            case TokenActivationEvent { Event: null or "" }:
                Log.Error($"Invalid {evt.GetType().Name} event with empty Event: {evt}");
                return false;
            case TokenActivationEvent leaf:
                return ActivationEventChangeStrategyMap.TryGetValue(leaf.Event, out var strategy) && strategy.ChangeEvent(leaf, signalEvt);
            case TokenEventSegment segment:
                return segment.Check(ChangeEvent);
            default:
                return false;
        }
    }

    /// <summary>Asked when content is built: nobody would ever hear of a mistyped event.</summary>
    /// <returns>What is wrong with the name, and what it may stand for; null when the game has such an event.</returns>
    public static string? TryFindMistake(string evt)
    {
        if (Enum.GetNames<EventEnum>().Contains(evt))
            return null;
        string[] alike =
        [
            .. from known in ActivationEventChangeStrategyMap.Keys
               let distance = evt.ToLowerInvariant().DamerauLevenshteinDistance(known.ToLowerInvariant(), MostTypos)
               where distance <= MostTypos
               orderby distance
               select $"did you mean {known}?",
        ];
        return $"Unknown event {evt}{string.Concat(alike.Select(static question => ", " + question))}";
    }

    private static Dictionary<string, IChangeActivationEventStrategy> CreateStrategies()
    {
        var strategies = new Dictionary<string, IChangeActivationEventStrategy>(StringComparer.OrdinalIgnoreCase);
        Add(new HasResourceChangeEventStrategy(), EventEnum.HasResource);
        Add(new QuestChangeEventStrategy(),
            EventEnum.QuestStart, EventEnum.QuestComplete, EventEnum.QuestActive, EventEnum.TaskActive, EventEnum.TaskComplete);
        Add(new ObjectStateChangedEventStrategy(), EventEnum.ObjectStateChanged);
        Add(new ObjectInteractedEventStrategy(), EventEnum.ObjectInteracted, EventEnum.ObjectInteractedSucc);
        Add(new QuestLineChangeEventStrategy(),
            EventEnum.QuestLineActive, EventEnum.QuestLineComplete, EventEnum.QuestLineExpiredCanProlong, EventEnum.QuestLineExpiredForever);
        Add(new OfferChangeEventStrategy(),
            EventEnum.OfferStarted, EventEnum.OfferActive, EventEnum.OfferEnded, EventEnum.OfferExpiredNotPurchased, EventEnum.OfferPurchasesCount);
        Add(new GameParamChangeEventStrategy(), EventEnum.GameParam);
        Add(new GameTimeParamChangeEventStrategy(), EventEnum.GameTimeParam);
        Add(new GameTimeSinceParamChangeEventStrategy(), EventEnum.GameTimeSinceParam);
        Add(new BankAnyLotChangeEventStrategy(), EventEnum.BankAnyLotReceived, EventEnum.BankAnyLotPurchased);
        Add(new ScriptEventStrategy(), EventEnum.Script);
        Add(new TutorialCompletedEventStrategy(), EventEnum.TutorialCompleted);
        Add(new WindowOpenChangeEventStrategy(), EventEnum.WindowOpen);
        Add(new CurrentSceneTypeStrategy(), EventEnum.CurrentSceneType);
        Add(new Match3LevelCompletedStrategy(), EventEnum.Match3LevelCompleted);
        Add(new Match3CurrentLevelStrategy(), EventEnum.Match3CurrentLevel);
        Add(new AbilityActivatedStrategy(), EventEnum.AbilityActivated);
        Add(new M3LevelsCompletedWithTurnsLeftStrategy(), EventEnum.DailyWinWithTurnsLeft);
        Add(new DailyScoreStrategy(), EventEnum.DailyScore);
        Add(new PlayerHasNameEventStrategy(), EventEnum.PlayerHasName);
        Add(new MiniEventSucceedStrategy(), EventEnum.MiniEventSucceed);
        Add(new MiniEventExpiredStrategy(), EventEnum.MiniEventExpired);
        Add(new MiniEventCompletedStrategy(), EventEnum.MiniEventCompleted);
        Add(new GameIsReadyStrategy(), EventEnum.GameIsReady);
        Add(new TimePeriodStrategy(), EventEnum.TimePeriod);
        return strategies;

        void Add(IChangeActivationEventStrategy strategy, params ReadOnlySpan<EventEnum> events)
        {
            foreach (var evt in events)
                strategies.Add(evt.GetName(), strategy);
        }
    }
}

/// <summary>Judges the leaves of one kind of event.</summary>
public interface IChangeActivationEventStrategy
{
    /// <summary>Sets what is left of the leaf's count.</summary>
    /// <param name="signalEvt">What has just happened, which need not be what the leaf waits for; null when only the state counts.</param>
    /// <returns>For leaves that describe a state or have an operator: whether it holds. For others: whether anything changed.</returns>
    bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt);
}
