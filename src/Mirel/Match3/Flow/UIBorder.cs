using Match3.ECS;
using Match3.ECS.Listeners;

namespace Match3.Infrastructure;

/// <summary>
/// The one bridge between the board and what stands around it: turns what happens on the board into the course of the level,
/// and gives the interface its few ways to change the board.
/// </summary>
public sealed partial class UIBorder : Component, IWandUsedListener, IGameCompleteListener, IBonusTimeListener, IMovesListener,
    IBonusTimeSpendingMovesListener, IInGameBoosterPreparedListener, ICoinCollectedListener, ICheckMovesListener
{
    private const float CompletionDelay = 2;
    private const float FadedCompletionDelay = 0.1f;

    /// <summary>The display shows how the coins of the level get into the piggy bank.</summary>
    private const float PiggyCoinsTime = 3.6f;

    private static bool _isCompletedFromUI;

    private Match3Controller _controller = null!;
    private LevelRunParams _runParams = null!;
    private Contexts _contexts = null!;
    private StateContext _state = null!;
    private bool _isPiggyCoinsCollected;
    private ListenersHolder? _listenersHolder;

    [AlwaysAlive]
    public static UIBorder? Instance { get => field.Alive(); private set; }

    public static bool IsGameStarted => Instance is { _state.isGameplayStarted: true };

    /// <summary>Nothing can be played any more.</summary>
    public static bool IsGameComplete => Instance is null or { _state.isGameComplete: true } || _isCompletedFromUI;

    /// <summary>The display beside the board stands.</summary>
    public bool IsUIExist { get; private set; }

    /// <summary>In seconds of game time.</summary>
    public double LevelStartTime { get; private set; }

    public int TickRate => Configuration.Settings.TickRate;

    public bool IsWandSelected { get => _state.isWandSelected; set => _state.isWandSelected = value; }

    public bool IsBonusTime => _state.hasBonusTime;

    private static M3Level? Level => ObjectScene.CurrentM3Level;

    private static Match3LevelStats? Stats => Level?.stats;

    private static ILevelDisplay Display => LevelNeighbours.Display;

    /// <summary>The player has won or lost by a button of the developers.</summary>
    public static void CompleteGameFromUI()
    {
        LevelNeighbours.Bonuses.OnGameComplete();
        _isCompletedFromUI = true;
    }

    public void Init(LevelRunParams runParams)
    {
        _isCompletedFromUI = false;
        (_runParams, _contexts) = (runParams, Contexts.sharedInstance);
        _state = _contexts.state;
        LevelStartTime = Time.Now;
        Level?.IsFirstMoveMade = false;
        _boardHome = _controller.Board.Parent!.Position.AsVector2();
        _overhang = FindOverhang(_contexts);
        FitCamera();
        if (Level is not null)
            InterfaceController.Instance.HideMainUI();
    }

    /// <summary>What stands around the board can hear of it from now on.</summary>
    public void OnUICreated()
    {
        IsUIExist = true;
        _listenersHolder = new ListenersHolder(_contexts.listeners);
        _listenersHolder.Subscribe<IBonusTimeListener>(this);
        _listenersHolder.Subscribe<IGameCompleteListener>(this);
        _listenersHolder.Subscribe<IWandUsedListener>(this);
        _listenersHolder.Subscribe<IMovesListener>(this);
        _listenersHolder.Subscribe<IBonusTimeSpendingMovesListener>(this);
        _listenersHolder.Subscribe<IInGameBoosterPreparedListener>(this);
        _listenersHolder.Subscribe<ICoinCollectedListener>(this);
        _listenersHolder.Subscribe<ICheckMovesListener>(this);
        Display.SubscribeListeners();
        LevelNeighbours.Bonuses.Begin(_listenersHolder);
    }

    public void UnsubscribeListeners() => _listenersHolder?.Dispose();

    /// <summary>The player is on the way out: nothing that still moves on the board or was about to happen counts any more.</summary>
    public void EndPlay()
    {
        UnsubscribeListeners();
        LevelNeighbours.Bonuses.End();
        StopRoutines();
        _controller.StopRoutines();
    }

    /// <summary>How many items the player's boosters will lay on the board.</summary>
    public int GetStartBoostersCount() => _runParams.StartBoosters.TotalItemsCount;

    /// <param name="position">In cells; y counts downwards.</param>
    public Vector3 BoardPositionToWorld(Vector2 position) =>
        _controller.Board.LocalToWorld(new Vector3(position.X, -position.Y, 0) * Configuration.ViewHabits.CellSize);

    /// <summary>Where the wand can be used.</summary>
    public List<IntVector2> GetFieldMask() => [.. _contexts.board.AllPositions.Where(_contexts.CanUseWandAt)];

    /// <summary>Lets the player begin.</summary>
    public void StartGameplay()
    {
        _isPiggyCoinsCollected = false;
        if (!_controller.IsRecordReplaying)
            _state.isGameplayStarted = true;
    }

    public void ShowRandomStartEffect()
    {
        var habits = Configuration.ViewHabits;
        if (habits.StartWawes.Length == 0)
            return;
        var wave = habits.StartWawes[Random.Shared.Next(habits.StartWawes.Length)];
        _controller.ShowStartEffect(wave.WaveDirection, wave.ImpulseDirection, wave.Delay, habits.StartWaveDelay);
    }

    public void ShowBoard(bool isShown) => _controller.Board.Active = _controller.Elements.Active = isShown;

    /// <summary>Gives the player more moves.</summary>
    public void AddMoves(int count)
    {
        _contexts.AddMoves(count, _state.tick.Current + 1);
        _runParams.PersistenceProvider.UpdateRecord(_contexts.recording);
    }

    public void UseWandFromTutorial(IntVector2 cell)
    {
        if (IsWandSelected)
            _contexts.reactions.CreateWandUse(cell);
        Display.UnlockWandFromTutorial();
    }

    public void UseDoubleTouchFromTutorial(IntVector2 cell)
    {
        var item = _contexts.items.GetItemIn(cell);
        if (item is null || !item.CanSelect())
        {
            Log.Error($"M3 Tutorial error: can't double tap at {cell}, item: {item}");
            return;
        }
        item.isSelected = true;
        item.isSelected = false;
    }

    void IMovesListener.OnMovesChanged(int amount)
    {
    }

    void IMovesListener.OnMoveMade()
    {
        if (Level is not { stats: { } stats } level)
            return;
        stats.madeMoves++;
        if (level.IsFirstMoveMade)
            return;
        level.IsFirstMoveMade = true;
        // A save has both: the boosters are spent, and the level has begun.
        SaveFacade.Instance.KeepTogether(() =>
        {
            SpendStartBoosters(stats);
            SaveFacade.Match3.MarkSessionFirstMove(level.Name);
        });
        SaveFacade.Instance.Save();
    }

    void IMovesListener.OnNoMovesLeft()
    {
        // In a replay the record gives them.
        if (!_contexts.recording.HasStepsAfter(_state.tick.Current))
            StartRoutine(OfferMoves());
    }

    void IGameCompleteListener.OnGameComplete(bool isWin) => CompleteGame(isWin);

    void IBonusTimeListener.OnBonusTimeStarted()
    {
        Display.SelectWand(false);
        Display.ToggleButtons(false);
        Stats?.movesLeft = _state.moves.Count;
        Level?.MarkTargetsReached(_state.moves.Count + _contexts.items.GetGroup(ItemsMatcher.Booster).Count);
        if (!_runParams.CollectCoinsAtGametime)
        {
            Display.ShowBonusTime();
            return;
        }
        CollectPiggyCoinsAfterFlyingsArrive();
        _isPiggyCoinsCollected = true;
    }

    void IBonusTimeSpendingMovesListener.OnBonusTimeSpendingMovesStarted()
    {
        if (!_runParams.CollectCoinsAtGametime)
            Display.ToggleCoinsTarget();
    }

    void ICoinCollectedListener.OnCoinCollected(int coinAmount, IntVector2 position) => Level?.CollectedCoins = _state.collectedCoins.Count;

    void ICheckMovesListener.MovesCheckStateChanged(MoveCheckState state)
    {
        if (state == MoveCheckState.NeedShuffle)
            Stats?.noMoves += 1;
    }

    void IWandUsedListener.OnWandUsed(IntVector2 position)
    {
        Stats?.tools_magic_wand += 1;
        LevelNeighbours.Boosters.SpendBooster(BOOSTER_TYPE.SINGLE_BREAKER);
        Display.SelectWand(false);
        AudioManager.PlaySound(M3SoundEnum.SingleBoosterUse);
        AudioManager.PlaySound(SoundEnum.ButtonClick);
        AudioManager.PlaySound(M3SoundEnum.Match5);
        if (Configuration.ViewPrefabs.MagicWand.Alive()?.Copy() is { } wand)
        {
            wand.Position = ViewFacade.PositionToWorld(position);
            wand.Destroy(Configuration.ViewHabits.MagicWandLifeTime);
        }
        Display.UpdateSection();
    }

    void IInGameBoosterPreparedListener.OnInGameBoosterPrepared(BoosterType booster, IntVector2 destination, float delay) =>
        LevelNeighbours.Boosters.OnInGameBoosterPrepared(booster, destination, delay);

    void IInGameBoosterPreparedListener.OnInGameBoosterPrepareFailed(BoosterType booster, float delay) =>
        LevelNeighbours.Boosters.OnInGameBoosterPrepareFailed(booster, delay);

    protected override void OnCreated()
    {
        Instance = this;
        _controller = Get<Match3Controller>()!;
        Screen.Changed += FitCamera;
    }

    protected override void OnDestroyed()
    {
        Screen.Changed -= FitCamera;
        UnsubscribeListeners();
    }

    private void SpendStartBoosters(Match3LevelStats stats)
    {
        var (chosen, owned) = (_runParams.StartBoosters, LevelNeighbours.Boosters);
        if (chosen.BombRocket)
            owned.SpendBooster(BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER);
        if (chosen.Rainbow)
            owned.SpendBooster(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER);
        if (chosen.Frogs)
            owned.SpendBooster(BOOSTER_TYPE.BEGIN_2FROGS_BREAKER);
        (stats.booster_bomb_rocket, stats.booster_rainbow, stats.booster_2frogs) = (chosen.BombRocket, chosen.Rainbow, chosen.Frogs);
    }

    private void CompleteGame(bool isWin)
    {
        Display.SelectWand(false);
        Display.ToggleButtons(false);
        if (!isWin)
        {
            LevelNeighbours.Bonuses.Reset();
            Level?.LoseMatch3();
            return;
        }
        // Bonus time has noted them before it used them up.
        if (!IsBonusTime)
            Stats?.movesLeft = _state.moves.Count;
        Level?.MarkTargetsReached(boosters: 0);
        float delay = _runParams.UseBoardFade ? FadedCompletionDelay : CompletionDelay;
        if (_runParams.CollectCoinsAtGametime && !_isPiggyCoinsCollected)
            delay += CollectPiggyCoinsAfterFlyingsArrive();
        StartRoutine(Win(delay));
    }

    private static IEnumerator<Wait> Win(float delay)
    {
        yield return Wait.Seconds(delay);
        LevelNeighbours.Bonuses.OnGameComplete();
        Level?.WinMatch3();
    }

    /// <returns>Seconds until the coins are there.</returns>
    private float CollectPiggyCoinsAfterFlyingsArrive()
    {
        float flight = Display.TimeToFlyingsArrive;
        StartRoutine(Collect(flight));
        return flight + PiggyCoinsTime;

        static IEnumerator<Wait> Collect(float flight)
        {
            yield return Wait.Seconds(flight);
            Display.CollectLevelRewardCoins();
        }
    }
}
