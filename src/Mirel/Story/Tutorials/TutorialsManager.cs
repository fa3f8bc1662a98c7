using Mirel.Tutorial.Configs;

namespace Mirel.Tutorial;

/// <summary>Leads the player by the hand through what is new in the places. At most one tutorial runs at a time.</summary>
public sealed class TutorialsManager : MBSingleton<TutorialsManager>
{
    /// <summary>Those that the player had not passed when the game began.</summary>
    private readonly List<TutorialController> _controllers = [];

    /// <summary>Their moment came while another one ran.</summary>
    private readonly List<TutorialController> _waitingForTurn = [];

    private bool _isInitialized;
    private TutorialController? _activeTutorial;
    private JConfigTutorialsList? _tutorialsConfig;

    public JConfigTutorialsList? TutorialsConfig => _tutorialsConfig ??= ConfigManager.FindConfig<JConfigTutorialsList>(JConfigTutorialsList.CONFIG_NAME);

    /// <summary>One that rests keeps nothing away but other tutorials.</summary>
    public bool IsAnyTutorialActive() => _activeTutorial is { IsResting: false };

    public string? ActiveTutorialName() => _activeTutorial?.Name;

    /// <summary>Only the first call counts.</summary>
    public void Initialize()
    {
        if (_isInitialized || TutorialsConfig is not { } config)
            return;
        foreach (string name in config.Tutorials)
        {
            if (TutorialController.TryCreate(PathExtension.CombineForEngine(config.Folder, name)!, this) is { } tutorial)
                _controllers.Add(tutorial);
        }
        _isInitialized = true;
    }

    /// <summary>The player has come to a place: what can begin does, the rest waits for its events.</summary>
    public void TryStart()
    {
        Initialize();
        if (InterfaceNeighbours.Course.IsSkippingNow)
            return;
        foreach (var tutorial in _controllers)
        {
            tutorial.CheckFinish();
            tutorial.CheckActivation();
        }
    }

    /// <summary>The player can't be led on.</summary>
    public void BreakCurrent() => _activeTutorial?.Break();

    internal void WaitForTurn(TutorialController tutorial)
    {
        if (!_waitingForTurn.Contains(tutorial))
            _waitingForTurn.Add(tutorial);
    }

    internal void OnTutorialStart(TutorialController tutorial)
    {
        if (_activeTutorial is { } active)
            Log.Error(this, $"Started tutorial {tutorial} while tutorial {active} is already active!");
        _activeTutorial = tutorial;
    }

    /// <summary>One that has only waited leaves the running one alone.</summary>
    internal void OnTutorialStop(TutorialController tutorial)
    {
        if (_activeTutorial == tutorial)
            _activeTutorial = null;
    }

    protected override void OnFrame()
    {
        if (_waitingForTurn.Count == 0 || _activeTutorial is not null)
            return;
        var next = _waitingForTurn[0];
        _waitingForTurn.RemoveAt(0);
        next.TakeTurn();
    }

    protected override void OnDestroyed() => _controllers.ForEach(static tutorial => tutorial.StopWaiting());
}

public sealed class InitializeTutorialsManagerCommand() : AbstractPhaseCommand(M3PhaseName.INIT_TUTORIALS)
{
    protected override void ExecInternal()
    {
        TutorialsManager.Instance.Initialize();
        NotifySuccess();
    }
}
