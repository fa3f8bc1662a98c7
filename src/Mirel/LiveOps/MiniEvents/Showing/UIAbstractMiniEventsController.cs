using KontagentCustomEvents;
using minievents;
using UI.Setup.Info;

namespace UI;

/// <summary>
/// Shows the mini-events of one type: their button, their windows, and one animated view, which it lends to the window on
/// screen. It also tells the rules what the player has done, and finishes runs that are over.
/// </summary>
public abstract class UIAbstractMiniEventsController<TController, TSetup> : UnlockableMainUIPanelController<TController, TSetup>
    where TController : UIAbstractMiniEventsController<TController, TSetup>, new()
    where TSetup : Setup.MainUI.AbstractMiniEventsButton
{
    private readonly Queue<AbstractMiniEventInfo> _pendingWindows = [];
    private AbstractMiniEventsButton? _mainUiButton;
    private SceneObject? _shelf;
    private AbstractMiniEventView? _view;
    private Component? _viewOwner;
    private EventSignal? _provider;

    public TokenMiniEvent? ActiveEvent => MiniEvents.Instance.ActiveEvent(EventType);

    public string? ActiveEventName => ActiveEvent?.Name;

    public bool IsEventActive => ActiveEvent is not null;

    public int Progress => Math.Clamp(Saved.Progress(ActiveEventName), 0, MaxProgress);

    /// <summary>As far as the player has seen it.</summary>
    public int ShowedProgress { get; set; }

    /// <summary>In Unix seconds; null for an event without an end.</summary>
    public int? EndTime => SynchronousDateTime.UtcNowTimeStamp + MiniEvents.Instance.TimeLeftInTimer(ActiveEventName);

    /// <summary>More than that is not shown.</summary>
    public abstract int MaxProgress { get; }

    protected static MiniEventsEntry Saved => SaveFacade.MiniEvents;

    protected abstract MiniEvents.EventType EventType { get; }

    protected abstract string ViewTemplate { get; }

    protected abstract bool NeedView { get; }

    protected override bool NeedToShowPanel => base.NeedToShowPanel && IsEventActive;

    /// <summary>Lends the view. Whoever has had it before loses it without being told.</summary>
    /// <returns>Null when there is nothing to show.</returns>
    public AbstractMiniEventView? PrepareAndGetViewIfNeed(Component owner, Vector2 visualScale)
    {
        if (!NeedView)
            return null;
        if (!_view.IsAlive())
            _view = CreateView();
        if (_view.Alive() is not { } view)
            return null;
        _viewOwner = owner;
        view.Clear();
        view.SetVisualScale(visualScale);
        return view;
    }

    /// <summary>Only the present owner can.</summary>
    public void ReturnView(Component owner)
    {
        if (_view.Alive() is not { } view || _viewOwner != owner)
            return;
        _viewOwner = null;
        view.Clear();
        view.Owner.SetParent(_shelf);
    }

    /// <returns>False when there is nothing to show now.</returns>
    public bool TryShowWindows()
    {
        while (_pendingWindows.TryPeek(out var next) && next.IsOutdated)
            _pendingWindows.Dequeue();
        if (!_pendingWindows.TryPeek(out var setup))
            return false;
        if (InterfaceController.Instance.GetActiveWindow(setup.KeyName()) is not null)
            return false;
        InterfaceController.Instance.ShowWindow(setup);
        _pendingWindows.Dequeue();
        return true;
    }

    /// <summary>The player asks what it is about.</summary>
    public void ShowInfo()
    {
        if (ActiveEvent?.GetWindow(TokenMiniEventWindow.WindowType.Info) is not { } token)
            return;
        var setup = GetWindowSetup(token);
        setup.IsOpenedByUser = true;
        InterfaceController.Instance.ShowWindow(setup);
    }

    /// <summary>The player has given up what was reached. What it has earned before stays.</summary>
    public void ResetProgress()
    {
        GivePendingRewards();
        if (Saved.GetCachedEvent(ActiveEventName) is not { } run)
            return;
        int lost = run.Progress;
        Saved.ResetProgress(run.Name);
        new TrackMiniEventCommand(run, MiniEvents.TrackAction.fail, lost).Execute();
        SyncShowedProgress();
    }

    /// <summary>What was lost is no longer shown.</summary>
    public void SyncShowedProgress() => ShowedProgress = Math.Min(ShowedProgress, Progress);

    protected abstract AbstractMiniEventInfo GetWindowSetup(TokenMiniEventWindow token);

    protected abstract TSetup CreateButtonSetup();

    protected abstract bool IsSucceed(TokenMiniEvent evt);

    /// <summary>What was earned while nothing showed it.</summary>
    protected virtual void GivePendingRewards() { }

    protected override void Init()
    {
        MiniEvents.Instance.EventStarted += EventStartedHandler;
        MiniEvents.Instance.EventComplete += EventCompleteHandler;
    }

    protected override void OnFeatureStarted(bool withAnimation)
    {
        MiniEvents.Instance.RegisterMinievent(EventType);
        _mainUiButton = InterfaceController.Instance.ShowUIButton(CreateButtonSetup(), isShow: true) as AbstractMiniEventsButton;
        _mainUiButton.Alive()?.HideInstant();
    }

    protected override void ChangePanelState(bool needShowPanel)
    {
        if (_mainUiButton.Alive() is not { } button)
            return;
        button.Show(needShowPanel);
        if (needShowPanel)
            button.SetTimer(EndTime);
    }

    protected override void OnDestroyed()
    {
        MiniEvents.Instance.EventStarted -= EventStartedHandler;
        MiniEvents.Instance.EventComplete -= EventCompleteHandler;
        StopListening();
        base.OnDestroyed();
    }

    private AbstractMiniEventView? CreateView()
    {
        _shelf = _shelf.Alive() ?? new SceneObject("Views", Owner) { Active = false };
        var view = Assets.Get<SceneObject>(ViewTemplate)?.Copy(_shelf).Get<AbstractMiniEventView>();
        if (view is null)
            BugTrack.NotifyError(BugData.Get(this).Add($"Failed to instantiate view for {EventType}"));
        return view;
    }

    /// <summary>A window that shows it right now keeps it until it closes.</summary>
    private void DestroyView()
    {
        var (view, isLent) = (_view.Alive(), _viewOwner.IsAlive());
        (_view, _viewOwner) = (null, null);
        if (view is null)
            return;
        if (isLent)
            view.End();
        else
            view.Owner.Destroy();
    }

    private void EventStartedHandler(TokenMiniEvent evt, bool isNew)
    {
        if (evt.EventType != EventType)
            return;
        ShowedProgress = Progress;
        StopListening();
        _provider = SignalsContext.GetEventSignalByEvent(evt.ProviderEvt.GetName());
        _provider.AddListener(ProcessMiniEventProgress);
        GivePendingRewards();
        ChangePanelState(NeedToShowPanel);
        if (isNew)
            AddWindowToShow(evt.GetWindow(TokenMiniEventWindow.WindowType.Start));
    }

    private void EventCompleteHandler(TokenMiniEvent evt)
    {
        if (evt.EventType != EventType)
            return;
        GivePendingRewards();
        DestroyView();
        StopListening();
        bool isSucceed = IsSucceed(evt);
        var end = evt.GetWindow(isSucceed ? TokenMiniEventWindow.WindowType.Succeed : TokenMiniEventWindow.WindowType.Fail);
        if (end is not null && UIAutoShowWindowsController.Instance.FindMomentForEnd() is { } isDue)
            UIAutoShowWindowsController.Instance.TellWhenFree(GetWindowSetup(end), () => ActiveEventName != evt.Name, isDue);
        else
            AddWindowToShow(end);
        MiniEvents.Instance.FinishEvent(evt, isSucceed);
        ChangePanelState(NeedToShowPanel);
    }

    private void StopListening()
    {
        _provider?.RemoveListener(ProcessMiniEventProgress);
        _provider = null;
    }

    private void ProcessMiniEventProgress(string evt, string? item, string? location, int value)
    {
        if (ActiveEvent is not { } active || (evt == nameof(EventEnum.Accumulate) ? $"{evt}:{item}" : evt) != active.ProgressProvider)
            return;
        if (value < 1)
            GivePendingRewards();
        MiniEvents.Instance.ProcessMiniEventProgress(ActiveEventName, value);
        SyncShowedProgress();
    }

    /// <summary>It tells of the present event, even if the next one runs by then.</summary>
    private void AddWindowToShow(TokenMiniEventWindow? token)
    {
        if (token is null)
            return;
        _pendingWindows.Enqueue(GetWindowSetup(token));
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
    }
}

/// <summary>A mini-event's button of the main bar, with the time that is left.</summary>
public abstract class AbstractMiniEventsButton : RoundUIButton<Setup.MainUI.AbstractMiniEventsButton>;
