using Match3.ECS;
using Match3.ECS.EngineBorder;
using Match3.ECS.View;
using Match3.Infrastructure.Logic;
using Mirel.Debuggers;

namespace Match3.Infrastructure;

/// <summary>
/// Plays one run of a level on screen. The rules advance in ticks of equal length, as many in a frame as its time holds;
/// then the views move on by the time itself.
/// </summary>
public sealed class Match3Controller : Component
{
    private const float DragThresholdPart = 0.025f;

    /// <summary>Holds items, their effects and outlines.</summary>
    [Authored] public SceneObject Elements;

    /// <summary>Holds the cells and is what the player touches.</summary>
    [Authored] public SceneObject Board;

    private BoardRun? _run;
    private RandomProviderSpy? _randomSpy;
    private FallingMover _fallingMover = null!;
    private RegularMover _regularMover = null!;
    private ImpulseCollector _impulseCollector = null!;
    private float _tickDelta;
    private float _tickTime;

    /// <summary>The recorded game to play again; empty for a normal run. To be set before <see cref="Init"/>.</summary>
    public string GameRecordName { get; set; } = "";

    public bool IsRecordReplaying => GameRecordName.Length > 0;

    /// <summary>False when the level could not be set up: there is nothing to play then.</summary>
    public bool IsPlayable => _run is { IsRunning: true };

    public void Init(M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, M3Level? level, LevelRunParams? runParams = null)
    {
        if (level?.Config is not { } config)
        {
            Log.Error("Match3Controller: levelController is absent. Terminating.");
            Owner.Destroy();
            return;
        }
        runParams ??= new LevelRunParams();
        runParams.LevelName = level.Name;
        runParams.GameRecord = GameRecordHandler.LoadGame(GameRecordName);
        runParams.StartBoosters = new(level.StartBoosters);

        _randomSpy = runParams.RandomSpy;

        float cellSize = viewHabits.CellSize;
        (ViewFacade.Board, ViewFacade.Elements, ViewFacade.CellSize) = (Board, Elements, cellSize);
        Elements.LocalPosition = new Vector3(1 - config.Column, config.Row - 1, 0) * (cellSize * 0.5f);

        _run = new BoardRun(config, runParams);
        var settings = _run.Logic.Settings;
        _tickTime = _tickDelta = 1f / settings.TickRate;
        SetUpViews(_run, viewPrefabs, viewHabits, config);
        _run.Start(withViews: true, withDevelopSystems: CheatController.AreToolsOpen);
        if (!IsPlayable)
            return;
        StartRoutine(UpdateBoard());

        if (!IsRecordReplaying)
        {
            InputBoardHandler.DragThreshold = Math.Max((int)(Screen.Height * DragThresholdPart), Game.Current.Touches.DragThreshold);
            Board.GetOrAdd<InputBoardHandler>().Init(cellSize, config.Row, config.Column);
        }
        Owner.Add<MoveHintView>().Init(Board.Parent!, settings.HintTime);
        Owner.Add<UIBorder>().Init(runParams);
    }

    /// <summary>What the board has drawn so far; null without a spy.</summary>
    public string[]? GetRandomSpyLogs() => _randomSpy?.GetCallsLog().Split('\n');

    /// <summary>Lets a wave run over the board.</summary>
    public void ShowStartEffect(Vector2 waveDirection, Vector2 impulseDirection, float elementDelay, float startDelay) =>
        _impulseCollector.MakeWaveImpulse(waveDirection, impulseDirection, elementDelay, startDelay);

    /// <summary>Takes the board down, with its rules, items and pictures; chance begins anew. Whoever asks for that builds another one.</summary>
    public void RestartSystems()
    {
        _run?.Logic.Random.Reset();
        _run?.Dispose();
        _run = null;
        // Effects would want to go back there.
        Owner.Find(Match3ViewFactory.PoolName)?.Destroy();
        Elements.DestroyChildren();
        Board.DestroyChildren();
    }

    /// <summary>One tick at once, for developers who look at the board step by step.</summary>
    public void DebugExecuteSystems()
    {
        if (!CheatController.AreToolsOpen || _run is not { } run)
            return;
        run.Tick();
        MoveViews(_tickDelta);
    }

    protected override void OnDestroyed() => _run?.Dispose();

    private void SetUpViews(BoardRun run, M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, LevelConfig level)
    {
        int cells = level.Row * level.Column;
        _fallingMover = new FallingMover(cells, run.Logic.Settings.FallAcceleration * viewHabits.CellSize);
        _regularMover = new RegularMover(cells);
        _impulseCollector = new ImpulseCollector(run.Contexts, level.Row, level.Column);
        var factory = new Match3ViewFactory(_regularMover, viewPrefabs, Owner);
        ViewFacade.ViewFactory = factory;
        factory.WarmUp();

        var logic = run.Logic;
        logic.ViewPrefabs = viewPrefabs;
        logic.ViewHabits = viewHabits;
        logic.FallMover = _fallingMover;
        logic.RegularMover = _regularMover;
        logic.ScaleAnimator = new StretchAnimator();
        logic.ImpulseCollector = _impulseCollector;
        logic.ViewFactory = factory;
        logic.RocketEffects = viewHabits.RocketEffects;
        logic.AmberBorders = new AmberBordersBuilder(Elements, level.Row, level.Column, viewPrefabs);
        logic.DarknessBorders = new DarknessBordersBuilder(Elements, level.Row, level.Column, viewPrefabs);
        logic.SludgeBorders = new SludgeBordersBuilder(Elements, level.Row, level.Column, viewPrefabs);
        logic.ImprovedSludgeBorders = new ImprovedSludgeBordersBuilder(Elements, level.Row, level.Column, viewPrefabs);
        logic.ElementBorders = [logic.AmberBorders, logic.DarknessBorders, logic.SludgeBorders, logic.ImprovedSludgeBorders];
        logic.GatesBorders = new GatesBordersBuilders(FindGates(level), Elements, level.Row, level.Column, viewPrefabs);
    }

    /// <summary>Which gates there are, by index and colour, both from 0.</summary>
    private static bool[,] FindGates(LevelConfig level)
    {
        var gates = new bool[level.GatesLayerData.Select(static gate => gate.Index).DefaultIfEmpty().Max(), level.SupportedColors.Count];
        foreach (var gate in level.GatesLayerData)
            gates[gate.Index - 1, gate.Color - 1] = true;
        return gates;
    }

    private IEnumerator<Wait> UpdateBoard()
    {
        while (true)
        {
            // The window that hides the board stops the game's time only from the next frame on, and what begins unseen is never shown.
            if (Elements.ActiveInTree)
                EngineLog.Guard(this, static board => board.MoveOn(Time.Delta));
            yield return Wait.NextFrame;
        }
    }

    private void MoveOn(float seconds)
    {
        _tickTime += seconds;
        while (_tickTime > _tickDelta)
        {
            // Also one that fails has passed.
            _tickTime -= _tickDelta;
            _run?.Tick();
        }
        MoveViews(seconds);
    }

    private void MoveViews(float seconds)
    {
        _fallingMover.Update(seconds);
        _regularMover.Update(seconds);
        _impulseCollector.Update(seconds);
    }
}
