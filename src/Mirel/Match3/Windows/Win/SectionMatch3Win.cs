using minievents;
using Mirel.Debuggers;
using UI.Drop;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>
/// The feast after a won level. A tap lets the rewards fly to their counters, then an object that takes several levels shows
/// how many it has, and the player goes on. The window is used again for each win, and lets the game's time run. What it shows
/// goes on when another window lies over it for a moment.
/// </summary>
public sealed class SectionMatch3Win_2 : WindowSection<Match3Win>
{
    private const string ILVIE_WIN_STATE_CLAP = "clap";
    private const string Hold = "hold";
    private const string Idle = "idle";

    private const float SkippedSpeed = 10;
    private const float LabelFadeTime = 0.5f;
    private const float RewardsPause = 1;
    private const float UnfadeTime = 1;
    private const float CloseDelay = 1.5f;
    private const float MusicDelay = 0.8f;
    private const float ScrollPause = 1.5f;
    private const float ShortPause = 0.25f;

    [Authored] private WonRewards _rewards;
    [Authored] private WinSwing _swing;
    [Authored] private Button _screenTapButton;
    [Authored] private Text _tapToContinueLabel;
    [Authored] private Skeleton _ilvie;

    /// <summary>Hears "SlideFromLeft" and "SlideLeft".</summary>
    [Authored] private StateAnimator _ilvieHidingAnimator;

    [Authored] private StageUpCard _stageUpCard;
    [Authored] private BeanTreeBehaviourComponent _beanTree;

    /// <summary>Hears "SlideFromRight" and "SlideRight".</summary>
    [Authored] private StateAnimator _beanTreeHidingAnimator;

    [Authored] private MagicScrollBehaviourComponent _magicScroll;

    [Authored] private float _waitSecondsAnimation = 0.5f;
    [Authored] private float _waitSecondsAnimationTakeReward = 0.5f;

    /// <summary>For developers.</summary>
    [Authored] private CheatElement _cheatElement;

    [Authored] private Text _turnsTakenLabel;

    private Action? _callback;

    /// <summary>The one that was won. The next of several may have begun before the window goes.</summary>
    private string _level = "";

    private bool _stageUpAnimationEnabled;
    private bool _isIlvieVisible;
    private WindowInputState _inputState;

    /// <summary>Since the window was set up. Being uncovered begins nothing anew.</summary>
    private bool _hasBegun;

    private Routine? _course;
    private Tween _labelFade;

    /// <summary>What a tap does.</summary>
    private enum WindowInputState
    {
        Wait = 0,

        /// <summary>It takes the rewards.</summary>
        Window = 1,
        BeanTree = 2,
        MagicScroll = 3,
    }

    public override bool IsReusable => true;

    public override bool IsSelfAttachable => true;

    /// <summary>The way back to the place begins while it is still there.</summary>
    public override bool IsClosedOnLoadingScene { get => false; set { } }

    private static float AnimationSpeed => InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippedSpeed : 1;

    public override void InitWith(Match3Win? setup)
    {
        _course?.Stop();
        DetachEvents();
        GoOn();
        base.InitWith(setup);
        (_callback, _stageUpAnimationEnabled, _hasBegun, _isIlvieVisible) = (setup?.Callback, setup is { ShowStageUpAnimation: true }, false, false);
        _level = ObjectScene.CurrentM3Level?.Name ?? "";
        _ilvieHidingAnimator.Reset();
        _ilvie.Play(Idle, loop: true);
        _beanTreeHidingAnimator.Reset();
        _rewards.Init(setup?.CoinsAmount ?? 0, setup?.EnergyAmount ?? 0);
        _swing.Reset();
        _stageUpCard.Owner.Active = false;
        _cheatElement.Init();
        _turnsTakenLabel.Value = $"Turns taken: {ObjectScene.CurrentM3Level?.stats?.madeMoves}";
        _beanTreeHidingAnimator.Owner.Active = _beanTree.TryAttachView();
        // Until the player may tap.
        ProcessAdditionalAnimation();
        Await(WindowInputState.Wait);
        AudioManager.Instance.MuteMusic(true);
    }

    public override void OnShow()
    {
        base.OnShow();
        InterfaceController.Instance.TimePause(false);
        if (_hasBegun)
            return;
        _hasBegun = true;
        Begin(Celebrate());
    }

    public override void OnBackButtonPressed() => OnScreenTap();

    /// <summary>Bound to the whole screen.</summary>
    public void OnScreenTap()
    {
        var state = _inputState;
        Await(WindowInputState.Wait);
        switch (state)
        {
            case WindowInputState.Window:
                Begin(TakeRewards());
                break;
            case WindowInputState.BeanTree:
                _beanTree.ProcessInputFromWindow();
                break;
            case WindowInputState.MagicScroll:
                _magicScroll.ProcessInputFromWindow();
                break;
        }
    }

    /// <summary>For developers: the same level again.</summary>
    public void DebugRestartLevel()
    {
        var level = ObjectScene.CurrentM3Level;
        _callback = null;
        Close();
        level?.RestartLevelFromDebug();
    }

    /// <summary>For developers.</summary>
    public void DebugNextLevel()
    {
        _callback = null;
        Close();
        ObjectScene.DebugStartNextMatch3();
    }

    /// <summary>Whoever closes it early takes the player on as well.</summary>
    public override void Close()
    {
        _course?.Stop();
        AudioManager.Instance.MuteMusic(false);
        LevelNeighbours.Reactions.M3LevelComplete(_level, isWin: true);
        _cheatElement.Unsubscribe();
        DetachEvents();
        base.Close();
        GoOn();
    }

    protected override void UpdateWaitingVisual(bool isWaiting)
    {
        _screenTapButton.Interactable = !isWaiting;
        _labelFade.Cancel();
        if (isWaiting)
            _tapToContinueLabel.Alpha = 0;
        else
            _labelFade = Tween.Alpha(_tapToContinueLabel, 1, LabelFadeTime).InRealTime();
        base.UpdateWaitingVisual(isWaiting);
    }

    protected override void OnCreated()
    {
        _swing.CameToRest += () => Await(WindowInputState.Window);
        _swing.WaterDropLanded += () =>
        {
            _beanTree.AnimateToActualState();
            Await(WindowInputState.Window);
        };
        _ilvie.Completed += OnIlvieCompleted;
        _beanTree.ReadyForUserInput += isReady => AwaitEvent(WindowInputState.BeanTree, isReady);
        _magicScroll.ReadyForUserInput += isReady => AwaitEvent(WindowInputState.MagicScroll, isReady);
    }

    protected override void OnDestroyed()
    {
        _course?.Stop();
        base.OnDestroyed();
    }

    private static void OnIlvieCompleted(Skeleton ilvie, Playback playback)
    {
        if (playback.Clip.Name == ILVIE_WIN_STATE_CLAP)
            ilvie.Play(Idle, loop: true);
    }

    /// <summary>Without an owner, so that a window over this one does not end it.</summary>
    private void Begin(IEnumerator<Wait> course)
    {
        _course?.Stop();
        _course = Game.Current.Routines.Start(course);
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return Wait.EndOfFrame;
        _swing.Appear(withWaterDrop: _beanTree.NeedAnimate, AnimationSpeed);
        yield return Wait.RealSeconds(_waitSecondsAnimation / AnimationSpeed);
        SetIlvieVisibleAnimated(true);
        _rewards.Appear();
        _beanTreeHidingAnimator.SetTrigger("SlideFromRight");
        yield return Wait.RealSeconds(_waitSecondsAnimation / AnimationSpeed);
        if (_rewards.IsPiggyBankUsed)
        {
            _ilvie.Play(Hold, loop: true);
            _rewards.ShowPig();
        }
        else
        {
            Clap();
        }
    }

    private IEnumerator<Wait> TakeRewards()
    {
        yield return Wait.EndOfFrame;
        // Its light stays until the player leaves, so that nobody waits in the dark while the rewards land.
        _swing.Disappear();
        // She holds the pig, and stays until all crystals have landed.
        if (_rewards.IsPiggyBankUsed)
        {
            Clap();
            yield return Game.Current.Routines.Start(_rewards.FlyToCounters());
        }
        _rewards.FadeOut();
        yield return Wait.RealSeconds(_waitSecondsAnimationTakeReward);
        // She stands on the rewards, which are about to go.
        SetIlvieVisibleAnimated(false);
        if (!_rewards.IsPiggyBankUsed)
            yield return Game.Current.Routines.Start(_rewards.FlyToCounters());
        yield return Wait.RealSeconds(RewardsPause);
        if (_beanTree.HasPendingReward)
        {
            yield return Game.Current.Routines.Start(_beanTree.GiveAllRewardsInSequence());
            yield return Wait.RealSeconds(DropHelper.RewardFlyTime);
            // A gift may show in a window of its own.
            while (!IsDestroyed && !Owner.Active)
                yield return Wait.EndOfFrame;
        }
        yield return Game.Current.Routines.Start(UpgradeScroll());
        if (_stageUpAnimationEnabled && LevelNeighbours.Stages.CurrentSession is { TotalStages: > 1, Task: { } task } session)
        {
            SetIlvieVisibleAnimated(true);
            yield return Game.Current.Routines.Start(_stageUpCard.Show(session, task, () => SetIlvieVisibleAnimated(false)));
        }
        yield return Game.Current.Routines.Start(CloseAnimated());
    }

    private void Clap()
    {
        _ilvie.Play(ILVIE_WIN_STATE_CLAP, loop: false);
        AudioManager.PlaySound(M3SoundEnum.IlvieApplaud);
    }

    /// <summary>Everything else makes room for it. It stays until the player taps.</summary>
    private IEnumerator<Wait> UpgradeScroll()
    {
        bool isChanged = _magicScroll.NeedUpdateShowedState;
        yield return Wait.RealSeconds(isChanged && _isIlvieVisible ? ScrollPause : ShortPause);
        _beanTreeHidingAnimator.SetTrigger("SlideRight");
        if (!isChanged)
            yield break;
        SetIlvieVisibleAnimated(false);
        yield return Game.Current.Routines.Start(_magicScroll.UpgradeAnimated());
        while (_inputState == WindowInputState.MagicScroll)
            yield return Wait.EndOfFrame;
        yield return Game.Current.Routines.Start(_magicScroll.DisappearAnimated());
    }

    private IEnumerator<Wait> CloseAnimated()
    {
        SetIlvieVisibleAnimated(false);
        _swing.HideLight();
        Background.Alive()?.UnfadeBackground(UnfadeTime);
        GoOn();
        yield return Wait.RealSeconds(MusicDelay);
        AudioManager.Instance.MuteMusic(false);
        yield return Wait.RealSeconds(CloseDelay - MusicDelay);
        Close();
    }

    private void GoOn() => Once.Tell(ref _callback);

    private void Await(WindowInputState state)
    {
        _inputState = state;
        _tapToContinueLabel.Value = Localization.String(state == WindowInputState.BeanTree ? _beanTree.InputHint : "m3.window.win.tap");
        UpdateWaitingVisual(state == WindowInputState.Wait);
    }

    /// <summary>An event that ends while the window waits for a tap of its own leaves it waiting.</summary>
    private void AwaitEvent(WindowInputState state, bool isReady)
    {
        if (isReady)
            Await(state);
        else if (_inputState == state)
            Await(WindowInputState.Wait);
    }

    private void DetachEvents()
    {
        _beanTree.DetachView();
        _magicScroll.DetachView();
    }

    private void SetIlvieVisibleAnimated(bool isVisible)
    {
        if (_isIlvieVisible == isVisible)
            return;
        _isIlvieVisible = isVisible;
        _ilvieHidingAnimator.SetTrigger(isVisible ? "SlideFromLeft" : "SlideLeft");
    }
}
