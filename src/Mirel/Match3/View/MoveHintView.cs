using Match3.ECS.Listeners;

namespace Match3.ECS.View;

/// <summary>
/// Shows a possible move to a player who does nothing for a while. When there is none, the board slides away for as long
/// as the rules need to shuffle it.
/// </summary>
public sealed class MoveHintView : Component, ICheckMovesListener
{
    private const float FirstDelay = 1;
    private const int SoundPeriod = 3;
    private const float PauseAway = 0.1f;
    private const float PauseBeforeEnd = 0.3f;

    private bool _inited;
    private float _hintTime;
    private float _currentHintTime;
    private float _startDelay;
    private int _currentSoundIteration;
    private SceneObject _boardObject = null!;
    private ListenersHolder? _listenerHolder;
    private AvailableMove? _hint;
    private ItemsContext _items = null!;
    private StateContext _state = null!;
    private InputContext _input = null!;
    private bool _finishHim;

    /// <summary>No move is left; the board will be shuffled.</summary>
    public event Action? NoMatchesAnnounced;

    /// <summary>Hints wait while this says so, as during a tutorial.</summary>
    public Func<bool> IsHeldBack { get; set; } = static () => false;

    /// <param name="boardObject">What slides away. Everything of the board hangs below it.</param>
    public void Init(SceneObject boardObject, float hintTime)
    {
        var contexts = Contexts.sharedInstance;
        (_items, _state, _input) = (contexts.items, contexts.state, contexts.input);
        (_boardObject, _hintTime, _currentHintTime, _startDelay) = (boardObject, hintTime, hintTime, FirstDelay);
        _inited = true;
    }

    public void MovesCheckStateChanged(MoveCheckState state)
    {
        if (state == MoveCheckState.Found)
        {
            (_hint, _currentSoundIteration, _currentHintTime) = (MovesChecker.FoundMove, 0, _hintTime);
            return;
        }
        _hint = null;
        if (state == MoveCheckState.DeadEnd)
            _finishHim = true;
        else if (state == MoveCheckState.NeedShuffle)
            DisplayShuffleGems();
    }

    protected override void OnStart()
    {
        _listenerHolder = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listenerHolder.Subscribe<ICheckMovesListener>(this);
    }

    protected override void OnDestroyed()
    {
        _listenerHolder?.Dispose();
        _listenerHolder = null;
    }

    protected override void OnFrame()
    {
        if (!_inited || !_state.isGameplayStarted || IsHeldBack())
            return;
        if (_startDelay > 0)
        {
            _startDelay -= Time.Delta;
        }
        else if (_hint is { } hint && (_currentHintTime -= Time.Delta) <= 0)
        {
            ShowHint(hint);
            _currentHintTime = _hintTime;
        }
    }

    private void ShowHint(AvailableMove hint)
    {
        foreach (var cell in hint.GetPositions())
        {
            if (_items.GetItemIn(cell) is not { hasView: true, hasIced: false, isCovered: false } item || item.view.SceneObject.Alive() is not { } view)
                continue;
            view.Get<GemView>()?.PlayAnimation(GemAnimationState.hint);
            view.Get<BoosterView>()?.SetHintState();
        }
        PlayHintSound();
    }

    private void PlayHintSound()
    {
        if (_currentSoundIteration == 0)
            BoardSounds.Play(M3SoundEnum.Hint);
        _currentSoundIteration = (_currentSoundIteration + 1) % SoundPeriod;
    }

    private void DisplayShuffleGems() => StartRoutine(ShowShuffle());

    private IEnumerator<Wait> ShowShuffle()
    {
        _input.Block(InputBlocker.ShuffleGems);
        yield return StartRoutine(MoveBoard());
        if (_finishHim)
        {
            yield return StartRoutine(MoveBoard());
            yield return Wait.Seconds(PauseBeforeEnd);
            _state.isGameComplete = true;
        }
        _input.Unblock(InputBlocker.ShuffleGems);
    }

    /// <summary>Out to the left and back in. Meanwhile the rules change the gems.</summary>
    private IEnumerator<Wait> MoveBoard()
    {
        var settings = Configuration.Settings;
        float time = settings.ShuffleGemsBoardOut;
        BoardSounds.Play(M3SoundEnum.NoMatches);
        NoMatchesAnnounced?.Invoke();
        yield return Wait.Seconds(settings.ShuffleGemsStart);

        var home = _boardObject.Position;
        var away = home with { X = Camera.Main.Alive() is { } camera ? -camera.Aspect * camera.HalfHeight * 2 : home.X };
        Tween.MoveInWorld(_boardObject, away, time).Ease(Ease.OutBack);
        yield return Wait.Seconds(time + PauseAway);
        Tween.MoveInWorld(_boardObject, home, time).Ease(Ease.OutBack);
        yield return Wait.Seconds(time);
    }
}
