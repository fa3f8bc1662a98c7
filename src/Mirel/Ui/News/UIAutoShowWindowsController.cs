using Kernova.UI.Setup;
using UI.Setup.Changes;

namespace Kernova.UI;

/// <summary>What can come up by itself, in this order.</summary>
public enum AutoShowStep
{
    /// <summary>A level was won as the last game ended.</summary>
    UnsettledWin,

    /// <summary>A chapter of the story is over: nothing comes before its reward.</summary>
    QuestlineReward,

    /// <summary>The last one is over: what follows its reward.</summary>
    StoryEnding,

    /// <summary>Gifts that the server has sent.</summary>
    RewardMessages,
    BeanTree,
    MagicScroll,
    RateRequest,
    News,
    DailyBonus,

    /// <summary>What there is for logging in to friends.</summary>
    Login,
    Changes,
    LevelUp,

    /// <summary>What has happened while the player was busy.</summary>
    Messages,
    DailyQuestline,
    QuestlinesNavigation,

    /// <summary>Last, and only for those who have nothing else to look at.</summary>
    StartedOffers,
}

/// <summary>
/// Opens the windows that wait for the player when nothing lies over the place: after a scene has loaded, and each time the
/// last window has closed. A scene of the story is never interrupted. A feature that has something to show says so with <see cref="SetStep"/>.
/// Offers, the shop and news come rarely, and never while the story owes a scene: until then they wait behind their buttons.
/// </summary>
public sealed class UIAutoShowWindowsController : MBSingleton<UIAutoShowWindowsController>, INews
{
    private const float ShortDelay = 0.2f;

    /// <summary>Between the windows that follow the story's last scene the player sees what has become of the place.</summary>
    private const float DelayAtStoryEnd = 1;

    /// <summary>In seconds. Who has just come, has looked at something else or has lost a level isn't shown an offer as well.</summary>
    private const double QuietBeforeOffer = 60;

    /// <summary>In seconds, also after a restart.</summary>
    private const int QuietBetweenOffers = 600;

    /// <summary>In seconds. Whoever has touched nothing for so long is away: the game may run on, or sleep with the device.</summary>
    private const int Absence = 600;

    private readonly SortedDictionary<AutoShowStep, Func<bool>> _steps = [];
    private readonly Queue<(AbstractSetup Window, Func<bool>? StillHolds, Func<bool>? IsDue)> _messages = [];
    private readonly Queue<Action> _startedOffers = [];
    private readonly EventChecker _reskinNewsEventChecker = new();
    private Routine? _check;
    private bool _isRemapNotificationCheckedInThisSession;
    private bool _isReskinWarningShowedInThisSession;
    private bool _isReskinNewsReadyToShow;
    private bool _needToShowQuestlinesNavigation;
    private double _lastBusyTime;
    private bool _hasShownWindow;

    /// <summary>In Unix seconds. The way into the game doesn't count.</summary>
    private int _lastTouchTime;

    public bool IsReadyToShowNewWindow => !InterfaceNeighbours.Course.IsTutorialActive && InterfaceNeighbours.Course.IsLocationActive
        && InterfaceController.Instance is { IsMainUIActive: true, HasActiveWindows: false };

    /// <summary>For a while nothing has come up by itself, nobody has told anything, and no level was lost.</summary>
    public bool IsQuiet => Engine.Time.RealNow - _lastBusyTime >= QuietBeforeOffer;

    /// <summary>Who watches the start of the game, a scene or a talk taps on without looking at what has come up.</summary>
    private static bool IsPlayerWatching => InterfaceNeighbours.Course is { IsReady: false } or { IsTellingStory: true } or { IsTutorialActive: true }
        || !InterfaceController.Instance.UIQueue.IsIdle;

    private static float Delay => SaveFacade.MiscInfo.EndingWindowsLeft > 0 ? DelayAtStoryEnd : ShortDelay;

    private static int SecondsSinceOffer => SynchronousDateTime.UtcNowTimeStamp - SaveFacade.MiscInfo.LastOfferTime;

    /// <summary>A clock that was set back keeps nobody waiting.</summary>
    private bool MayOffer => !InterfaceNeighbours.Course.IsSceneOwed && IsQuiet && SecondsSinceOffer is < 0 or >= QuietBetweenOffers;

    /// <summary>Once, after the main bar is there.</summary>
    public void Init()
    {
        InterfaceNeighbours.Course.Ready += ProcessAutoShowingWindows;
        Input.Touched += NoteTouch;
        SetStep(AutoShowStep.Messages, ShowMessage);
        SetStep(AutoShowStep.StartedOffers, ShowStartedOffers);
        SetStep(AutoShowStep.Changes, ShowChangesIfNeeded);
    }

    /// <summary>What a feature does when its turn comes. If it opens a window, the others wait until that has closed.</summary>
    public void SetStep(AutoShowStep step, Action show) => SetStep(step, () =>
    {
        show();
        return false;
    });

    /// <inheritdoc cref="SetStep(AutoShowStep, Action)"/>
    /// <param name="show">True when the others wait in any case.</param>
    public void SetStep(AutoShowStep step, Func<bool> show) => _steps[step] = show;

    /// <summary>Covers neither a level nor a purchase.</summary>
    /// <param name="stillHolds">Asked when its turn comes: what is no longer so isn't told.</param>
    /// <param name="isDue">Until then it lets the others go first.</param>
    public void TellWhenFree(AbstractSetup message, Func<bool>? stillHolds = null, Func<bool>? isDue = null)
    {
        _messages.Enqueue((message, stillHolds, isDue));
        ProcessAutoShowingWindows();
    }

    /// <summary>
    /// When to tell that something has ended: at once, unless it did so while the player was away. Who comes back wants to play, and
    /// hears of one such thing in a quiet minute.
    /// </summary>
    public Func<bool>? FindMomentForEnd() => SynchronousDateTime.UtcNowTimeStamp - _lastTouchTime < Absence ? null : () => IsQuiet;

    /// <summary>Each check shows one offer, the oldest first.</summary>
    public void OnStartOffer(Action showOfferWindow) => _startedOffers.Enqueue(showOfferWindow);

    /// <summary>The game looks different now: the player is told as soon as this holds.</summary>
    public void ShowReskinWhen(List<TokenEvent> conditions) => _reskinNewsEventChecker.CallWhenMet(conditions, OnReskinNewsEventsCompleted);

    /// <summary>Once, when its turn comes.</summary>
    public void NeedToShowQuestlinesNavigation() => _needToShowQuestlinesNavigation = true;

    public void KeepQuiet() => _lastBusyTime = Engine.Time.RealNow;

    public void ProcessAutoShowingWindows()
    {
        // Who has read for long is not in a hurry for the next one.
        if (_hasShownWindow)
            KeepQuiet();
        _hasShownWindow = false;
        if (InterfaceNeighbours.Course.IsTutorialActive)
            return;
        // One that still waits, while a window holds the time, would open the next window as soon as that one closes.
        _check?.Stop();
        _check = StartRoutine(CheckAutoShowingWindows());
    }

    protected override void OnFrame()
    {
        if (IsPlayerWatching)
            KeepQuiet();
    }

    protected override void OnDestroyed()
    {
        InterfaceNeighbours.Course.Ready -= ProcessAutoShowingWindows;
        Input.Touched -= NoteTouch;
        _reskinNewsEventChecker.CleanUp();
    }

    private void NoteTouch(TouchStep step)
    {
        if (InterfaceNeighbours.Course.IsReady)
            _lastTouchTime = SynchronousDateTime.UtcNowTimeStamp;
    }

    private IEnumerator<Wait> CheckAutoShowingWindows()
    {
        do
        {
            yield return Wait.Seconds(Delay);
            InterfaceNeighbours.Course.LetStoryGoFirst();
        }
        while (InterfaceNeighbours.Course.IsTellingStory);
        // Who has just asked for the way to something doesn't want to hear of anything else.
        if (!IsReadyToShowNewWindow || InterfaceNeighbours.World.IsPointing)
            yield break;
        foreach (var (step, show) in _steps)
        {
            if (!IsDue(step))
                continue;
            bool isEnough = show();
            if (InterfaceController.Instance.HasActiveWindows)
            {
                KeepQuiet();
                _hasShownWindow = true;
                if (IsOffer(step))
                    SaveFacade.MiscInfo.LastOfferTime = SynchronousDateTime.UtcNowTimeStamp;
                break;
            }
            if (isEnough)
                break;
        }
    }

    private static bool IsOffer(AutoShowStep step) => step is AutoShowStep.News or AutoShowStep.StartedOffers;

    private bool IsDue(AutoShowStep step)
    {
        bool isDue = IsOffer(step) ? MayOffer : step != AutoShowStep.QuestlinesNavigation || _needToShowQuestlinesNavigation;
        if (step == AutoShowStep.QuestlinesNavigation)
            _needToShowQuestlinesNavigation = false;
        return isDue;
    }

    private void ShowMessage()
    {
        for (int left = _messages.Count; left > 0; left--)
        {
            var message = _messages.Dequeue();
            if (message.StillHolds?.Invoke() == false)
                continue;
            if (message.IsDue?.Invoke() == false)
            {
                _messages.Enqueue(message);
                continue;
            }
            InterfaceController.Instance.ShowWindow(message.Window);
            return;
        }
    }

    private void ShowStartedOffers()
    {
        for (int left = _startedOffers.Count; left > 0 && !InterfaceController.Instance.HasActiveWindows; left--)
            _startedOffers.Dequeue()();
    }

    private void ShowChangesIfNeeded()
    {
        if (IsNeedShowRemapNotification())
            ShowRemapNotification();
        if (IsNeedShowReskinWarning())
        {
            _isReskinWarningShowedInThisSession = true;
            InterfaceController.Instance.ShowWindow(Reskin.Create());
        }
    }

    /// <summary>Only the first check of a run asks.</summary>
    private bool IsNeedShowRemapNotification()
    {
        if (_isRemapNotificationCheckedInThisSession)
            return false;
        _isRemapNotificationCheckedInThisSession = true;
        return SaveFacade.MiscInfo.ItemsChange is { HasExchangedItems: true, ShowedWarnings: 0 };
    }

    /// <summary>What makes up for the changes is given once: it goes into the save with the notice.</summary>
    private static void ShowRemapNotification() => SaveFacade.Instance.KeepTogether(static () =>
    {
        SaveFacade.MiscInfo.ItemsChange.ShowedWarnings++;
        SaveFacade.MiscInfo.SetChanged();
        if (ConfigManager.FindConfig<JConfigItemsMapping>(JConfigItemsMapping.CONFIG_NAME)?.Message is { } message)
            InterfaceNeighbours.Changes.ShowRemapResources(message);
    });

    private bool IsNeedShowReskinWarning() => _isReskinNewsReadyToShow && !_isReskinWarningShowedInThisSession
        && SaveFacade.MiscInfo.ReskinShowedWarnings < Reskin.WarningSessionsCount;

    private void OnReskinNewsEventsCompleted() => _isReskinNewsReadyToShow = true;
}
