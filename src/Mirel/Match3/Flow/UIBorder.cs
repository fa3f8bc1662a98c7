using Engine;
using Match3.ECS;
using Match3.ECS.Components.Listeners;
using Match3.ECS.Extensions;
using Match3.ECS.Listeners;

namespace Match3.Infrastructure;

/// <summary>The one bridge between the board and what stands around it.</summary>
public sealed class UIBorder : Component, IMovesListener, IGameCompleteListener
{
    /// <summary>Width to height of a screen that the board just fits.</summary>
    private const float baseAspect = 1.5015625f;

    /// <summary>Half the visible height in units on such a screen.</summary>
    private const float baseCameraSize = 4.864865f;

    private Match3Controller _controller = null!;
    private StateContext _state = null!;
    private ListenersHolder? _listenersHolder;

    [AlwaysAlive]
    public static UIBorder? Instance { get => field.Alive(); private set; }

    /// <summary>The camera shows another part of the world now.</summary>
    public static event Action? OnAspectChanged;

    /// <summary>The board's moves have run out before its targets were reached.</summary>
    public event Action? MovesEnded;

    /// <summary>The player has swapped or used something.</summary>
    public event Action? MoveMade;

    /// <summary>The board has come to its end: won or not.</summary>
    public event Action<bool>? GameCompleted;

    /// <summary>How much more than the usual height narrow screens show, so that the board keeps its width.</summary>
    public static float Match3FieldScale => MathF.Max(1, baseAspect / (Screen.Width / (float)Screen.Height));

    public int TickRate => Configuration.Settings.TickRate;

    public static bool IsGameStarted => Instance is { _state.isGameplayStarted: true };

    public void Init(LevelRunParams runParams)
    {
        _state = Contexts.sharedInstance.state;
        FitCamera();
    }

    /// <summary>What stands around the board can hear of it from now on.</summary>
    public void OnUICreated()
    {
        _listenersHolder = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listenersHolder.Subscribe<IGameCompleteListener>(this);
        _listenersHolder.Subscribe<IMovesListener>(this);
    }

    /// <summary>Lets the player begin.</summary>
    public void StartGameplay()
    {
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

    /// <summary>Gives the player more moves.</summary>
    public void AddMoves(int count)
    {
        _state.ReplaceMoves(_state.moves.Count + count);
        _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
    }

    public void ShowBoard(bool isShown) => _controller.Board.Active = _controller.Elements.Active = isShown;

    public void UnsubscribeListeners() => _listenersHolder?.Dispose();

    void IMovesListener.OnMovesChanged(int amount)
    {
    }

    void IMovesListener.OnMoveMade() => MoveMade?.Invoke();

    void IMovesListener.OnNoMovesLeft() => MovesEnded?.Invoke();

    void IGameCompleteListener.OnGameComplete(bool isWin) => GameCompleted?.Invoke(isWin);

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

    private static void FitCamera()
    {
        if (Camera.Main.Alive() is { } camera)
            camera.HalfHeight = Match3FieldScale * baseCameraSize;
        OnAspectChanged?.Invoke();
    }
}
