using System.Text;
using Kernova.UI.Setup;
using Mirel.Tutorial.Configs;
using UI.Setup.Match3;
using UI.Setup.Tutorial;

namespace Mirel.Tutorial;

/// <summary>One tutorial on its way from state to state. Whichever way it ends, the overlay goes and the main bar comes back.</summary>
[LogSegment(LogSegment.ui)]
public sealed class TutorialController : ToStringWithFlags
{
    private const string START = "start";
    private const string DESTROY = "destroy";

    private readonly TutorialsManager _manager;
    private readonly JConfigTutorial _config;
    private readonly EventChecker _activationChecker = new();
    private readonly EventChecker _closureChecker = new();

    /// <summary>One for each way out of the current state.</summary>
    private readonly List<EventChecker> _stateEventCheckers = [];

    /// <summary>What the events that start it, or lead to its next state, tell of: a window, say.</summary>
    private readonly List<string?> _beginnings = [];

    private bool _isStarted;
    private string _stateName = "";
    private TokenTutorialState? _stateToken;
    private TargetRectProvider? _target;
    private bool _wereWallpapersPrepared;

    private TutorialController(JConfigTutorial config, TutorialsManager manager)
    {
        (_config, _manager) = (config, manager);
        Remember(config.ActivationEvents);
    }

    public string Name => _config.Self ?? "";

    public bool IsCompleted => SaveFacade.Tutorials.GetTutorialPassed(Name);

    /// <summary>
    /// The player has closed the window with which it, or its present state, began, or has left the place of what it points at.
    /// It goes on when they are back.
    /// </summary>
    public bool IsResting => _target is { IsElsewhere: true }
        || (_stateToken?.Target?.UiSetup is { } window && _beginnings.Contains(window) && InterfaceController.Instance.GetActiveWindow(window) is null);

    /// <returns>Null when the player has passed it, or there is none.</returns>
    public static TutorialController? TryCreate(string configName, TutorialsManager manager) =>
        !SaveFacade.Tutorials.GetTutorialPassed(configName) && ConfigManager.FindConfig<JConfigTutorial>(configName) is { } config
            ? new TutorialController(config, manager)
            : null;

    /// <summary>Waits for what makes the tutorial needless.</summary>
    public void CheckFinish()
    {
        if (!IsCompleted && _config.ClosureEvents.Count > 0)
            _closureChecker.CallWhenMet(_config.ClosureEvents, Finish);
    }

    /// <summary>Waits for the moment to begin.</summary>
    public void CheckActivation()
    {
        if (!IsCompleted && !_isStarted)
            _activationChecker.CallWhenMet(_config.ActivationEvents, Start);
    }

    public void Start()
    {
        if (InterfaceNeighbours.Course.IsSkippingNow)
        {
            Finish();
            return;
        }
        _activationChecker.CleanUp();
        if (IsCompleted)
            return;
        if (_manager.ActiveTutorialName() is { } active)
        {
            Log.Info(this, $"Tutorial {Name} did not start because {active} was active!");
            _manager.WaitForTurn(this);
            return;
        }
        _isStarted = true;
        _manager.OnTutorialStart(this);
        Log.Info("Leading the player:", Name);
        SetState(START);
        ObjectScene.CurrentLocation?.Avatar.AbortMovement();
    }

    /// <summary>Its moment came while another one ran. A window, say, may have been closed again: then it waits for the next time.</summary>
    public void TakeTurn()
    {
        bool canPass = false;
        _config.ActivationEvents.ForEach(condition => condition.AddListeners(leaf => canPass |= leaf.IsMutable));
        if (canPass)
            CheckActivation();
        else
            Start();
    }

    public void SetState(string? stateName)
    {
        if (stateName == DESTROY)
        {
            Finish();
            return;
        }
        TryExitCurrentState();
        if (stateName is null || !_config.States.TryGetValue(stateName, out var state))
        {
            Log.Error(this, $"Can't find state '{stateName}' in tutorial: {Name}");
            Finish();
            return;
        }
        (_stateName, _stateToken) = (stateName, state);
        RunStateEventCheckers(state);
        if (state.Target is not { } target)
            return;
        _wereWallpapersPrepared |= Match3.LoadingScreen.IsPrepared;
        Match3.LoadingScreen.Unprepare(null);
        CreateUIHighlight(state, target);
    }

    /// <summary>The player has passed it.</summary>
    public void Finish()
    {
        Stop();
        SaveFacade.Tutorials.SetTutorialPassed(Name);
        SignalsContext.Dispatch(EventEnum.TutorialCompleted, Name);
    }

    public void Stop()
    {
        // The player may have left the window before the level meanwhile.
        if (_wereWallpapersPrepared && InterfaceController.Instance.GetLoadedWindow(AbstractSetup.KeyName(typeof(Match3Start))) is { Owner.ActiveInTree: true })
            Match3.LoadingScreen.Prepare();
        _wereWallpapersPrepared = false;
        TryExitCurrentState();
        StopWaiting();
        _manager.OnTutorialStop(this);
    }

    /// <summary>No event reaches it any more.</summary>
    public void StopWaiting()
    {
        _activationChecker.CleanUp();
        _closureChecker.CleanUp();
        _stateEventCheckers.ForEach(static checker => checker.CleanUp());
        _stateEventCheckers.Clear();
    }

    /// <summary>It can't go on. Where its config wants that, it comes again in the next game.</summary>
    public void Break()
    {
        if (!_config.NeedRestartOnFail)
        {
            Finish();
            return;
        }
        Stop();
        CheckFinish();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty("Config", Name, flags)
        .AppendProperty("State", _stateName, flags)
        .ToString();

    private void RunStateEventCheckers(TokenTutorialState state)
    {
        foreach (var transition in state.StateTransitions ?? [])
        {
            var checker = new EventChecker();
            _stateEventCheckers.Add(checker);
            checker.Init(transition.ActivationEvents.CloneList() ?? [], () =>
            {
                Remember(transition.ActivationEvents);
                SetState(transition.TargetState);
            });
        }
    }

    private void Remember(List<TokenEvent> beginning) => beginning.ForEach(condition => condition.AddListeners(leaf => _beginnings.Add(leaf.Item)));

    private void TryExitCurrentState()
    {
        if (_stateToken is null)
            return;
        (_stateToken, _target) = (null, null);
        RemoveUIHighlight();
        _stateEventCheckers.ForEach(static checker => checker.CleanUp());
        _stateEventCheckers.Clear();
    }

    private void CreateUIHighlight(TokenTutorialState state, TokenTutorialHighlight target)
    {
        RemoveUIHighlight();
        _target = TargetRectProviderFactory.Create(target);
        InterfaceController.Instance.ShowWindow(TutorialScreenSetup.Create(target, _target, !state.HoldOnTargetLost));
        if (target.NeedUiLock && target.UiSetup.IsFilled())
            (InterfaceController.Instance.GetActiveWindow(target.UiSetup) as ILockableByTutorial)?.LockUiExit();
        if (target.NeedHideHud)
            HideMainUI();
    }

    private void RemoveUIHighlight()
    {
        InterfaceNeighbours.Course.Ready -= HideMainUI;
        InterfaceController.Instance.CloseWindow<TutorialScreenSetup>();
        InterfaceController.Instance.RemoveFromQueue<TutorialScreenSetup>();
        // Whoever keeps the player from the world shows the bar again at the end.
        if (!InterfaceNeighbours.World.HasWorldInteractionOccupants)
            InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
    }

    private void HideMainUI()
    {
        InterfaceNeighbours.Course.Ready -= HideMainUI;
        if (InterfaceNeighbours.Course.IsSceneLoading || !InterfaceNeighbours.Course.IsReady)
            InterfaceNeighbours.Course.Ready += HideMainUI;
        else
            InterfaceController.Instance.HideMainUI();
    }
}
