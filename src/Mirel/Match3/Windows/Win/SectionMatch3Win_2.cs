using minievents;
using Mirel.App;
using Mirel.Debuggers;
using UI;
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
    private const string SWING_STATE_APPEAR = "appear";
    private const string SWING_STATE_APPEAR_WATERDROP = "appear_waterdrop";
    private const string SWING_STATE_DISAPPEAR = "disappear";
    private const string SWINGS_PARTICLES_EMIT_TIME = "kaboom";
    private const string SWINGS_WATERDROP_TIME = "waterdrop";
    private const string ILVIE_WIN_STATE_CLAP = "clap";
    private const string Idle = "idle";

    private const int BurstParticles = 100;
    private const int WaterParticles = 15;
    private const float SkippedSpeed = 10;
    private const float LabelFadeTime = 0.5f;
    private const float RewardsPause = 1;
    private const float UnfadeTime = 1;
    private const float CloseDelay = 1.5f;
    private const float MusicDelay = 0.8f;
    private const float ScrollPause = 1.5f;
    private const float ShortPause = 0.25f;

    [Authored] private WonResourcePanel _simpleWonCoinsPanel = null!;
    [Authored] private WonResourcePanel _simpleWonEnergyPanel = null!;

    /// <summary>Takes the place of the crystals once the player has a piggy bank.</summary>
    [Authored] private PanelPiggyBank _piggyBankPanel = null!;

    /// <summary>Holds all rewards; hears "Show" and "FadeOut".</summary>
    [Authored] private StateAnimator _wonAnimator = null!;

    /// <summary>Keeps the rewards in their places while they leave.</summary>
    [Authored] private LayoutGroup _wonLine = null!;

    [Authored] private Button _screenTapButton = null!;
    [Authored] private Text _tapToContinueLabel = null!;
    [Authored] private Skeleton _ilvie = null!;

    /// <summary>Hears "SlideFromLeft" and "SlideLeft".</summary>
    [Authored] private StateAnimator _ilvieHidingAnimator = null!;

    [Authored] private Skeleton _swing = null!;

    /// <summary>Light behind the swing; hears "Show" and "Hide".</summary>
    [Authored] private StateAnimator _lightAnimator = null!;

    [Authored] private List<Particles> _swingParticles = [];
    [Authored] private StageUpCard _stageUpCard = null!;
    [Authored] private BeanTreeBehaviourComponent _beanTree = null!;

    /// <summary>Hears "SlideFromRight" and "SlideRight".</summary>
    [Authored] private StateAnimator _beanTreeHidingAnimator = null!;

    [Authored] private MagicScrollBehaviourComponent _magicScroll = null!;

    /// <summary>Flies from the swing to the tree.</summary>
    [Authored] private CustomCurveAnimationSettings _waterFlySettings = null!;

    [Authored] private SceneObject _waterDrop = null!;
    [Authored] private Particles _waterDropParticles = null!;
    [Authored] private float _waitSecondsAnimation = 0.5f;
    [Authored] private float _waitSecondsAnimationTakeReward = 0.5f;

    /// <summary>For developers.</summary>
    [Authored] private CheatElement _cheatElement = null!;

    [Authored] private Text _turnsTakenLabel = null!;

    private Action? _callback;
    private bool _stageUpAnimationEnabled;
    private IWonResourcePanel? _wonCoinsPanel;
    private IWonResourcePanel? _wonEnergyPanel;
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

    private static float AnimationSpeed => Neighbours.Debug.AreAnimationsSkipped ? SkippedSpeed : 1;

    public override void InitWith(Match3Win? setup)
    {
        _course?.Stop();
        DetachEvents();
        GoOn();
        base.InitWith(setup);
        (_callback, _stageUpAnimationEnabled, _hasBegun, _isIlvieVisible) = (setup?.Callback, setup is { ShowStageUpAnimation: true }, false, false);
        foreach (var animator in (ReadOnlySpan<StateAnimator>)[_wonAnimator, _ilvieHidingAnimator, _lightAnimator, _beanTreeHidingAnimator])
            animator.Reset();
        ChoosePanels(setup?.CoinsAmount ?? 0, setup?.EnergyAmount ?? 0);
        _stageUpCard.Owner.Active = false;
        _swing.Owner.Active = false;
        _cheatElement.Init();
        _turnsTakenLabel.Value = $"Turns taken: {ObjectScene.CurrentM3Level?.stats?.madeMoves}";
        _waterDrop.Active = false;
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
        LevelNeighbours.Reactions.M3LevelComplete(ObjectScene.CurrentM3Level?.Name ?? "", isWin: true);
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
        _swing.Completed += OnSwingCompleted;
        _swing.MomentPassed += OnSwingMoment;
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

    private void ChoosePanels(int coins, int energy)
    {
        bool isPiggyBankUsed = UIPiggyBankPanelController.Instance.IsFeatureStarted && coins > 0;
        _wonCoinsPanel = coins <= 0 ? null : isPiggyBankUsed ? _piggyBankPanel : _simpleWonCoinsPanel;
        _wonEnergyPanel = EnergyFeature.IsActive && energy > 0 ? _simpleWonEnergyPanel : null;
        _simpleWonCoinsPanel.SetActive(false);
        _simpleWonEnergyPanel.SetActive(false);
        _piggyBankPanel.SetActive(isPiggyBankUsed);
        _wonCoinsPanel?.Initialize(coins);
        _wonEnergyPanel?.Initialize(energy);
        _wonAnimator.Owner.Active = false;
        _wonLine.Enabled = true;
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
        _swing.TimeScale = AnimationSpeed;
        _swing.Clear();
        _swing.Owner.Active = true;
        _swing.Play(_beanTree.NeedAnimate ? SWING_STATE_APPEAR_WATERDROP : SWING_STATE_APPEAR, loop: false);
        _lightAnimator.SetTrigger("Show");
        yield return Wait.RealSeconds(_waitSecondsAnimation / AnimationSpeed);
        SetIlvieVisibleAnimated(true);
        if ((_wonCoinsPanel ?? _wonEnergyPanel) is not null)
        {
            _wonAnimator.Owner.Active = true;
            _wonAnimator.SetTrigger("Show");
        }
        _wonCoinsPanel?.SetPanelVisibleAnimated(true);
        _wonEnergyPanel?.SetPanelVisibleAnimated(true);
        _beanTreeHidingAnimator.SetTrigger("SlideFromRight");
        yield return Wait.RealSeconds(_waitSecondsAnimation / AnimationSpeed);
        _ilvie.Play(ILVIE_WIN_STATE_CLAP, loop: false);
        AudioManager.PlaySound(M3SoundEnum.IlvieApplaud);
    }

    private void OnSwingMoment(Skeleton swing, ClipMoment moment)
    {
        if (moment.Name == SWINGS_PARTICLES_EMIT_TIME)
            _swingParticles.ForEach(static particles => particles.Emit(BurstParticles));
        else if (moment.Name == SWINGS_WATERDROP_TIME)
            LaunchWaterDrop();
    }

    /// <summary>The tree drinks it and grows.</summary>
    private void LaunchWaterDrop()
    {
        _waterDrop.Active = true;
        _waterDrop.GetOrAdd<CustomCurveAnimation>().Init(_waterFlySettings.Data, callback: _ =>
        {
            _waterDrop.Active = false;
            _waterDropParticles.Emit(WaterParticles);
            _beanTree.AnimateToActualState();
            Await(WindowInputState.Window);
        });
    }

    private void OnSwingCompleted(Skeleton swing, Playback playback)
    {
        if (playback.Clip.Name is not (SWING_STATE_APPEAR or SWING_STATE_APPEAR_WATERDROP))
            return;
        swing.Play(Idle, loop: true);
        if (playback.Clip.Name == SWING_STATE_APPEAR)
            Await(WindowInputState.Window);
    }

    private IEnumerator<Wait> TakeRewards()
    {
        yield return Wait.EndOfFrame;
        _swing.Play(SWING_STATE_DISAPPEAR, loop: false, track: 1);
        if (!_beanTree.HasPendingReward && !_magicScroll.NeedUpdateShowedState)
            _lightAnimator.SetTrigger("Hide");
        _wonAnimator.SetTrigger("FadeOut");
        _wonLine.Enabled = false;
        yield return Wait.RealSeconds(_waitSecondsAnimationTakeReward);
        // She stands on the rewards, which are about to go.
        SetIlvieVisibleAnimated(false);
        if (_wonEnergyPanel is not null)
            Game.Current.Routines.Start(_wonEnergyPanel.SubtractResource());
        if (_wonCoinsPanel is not null)
            yield return Game.Current.Routines.Start(_wonCoinsPanel.SubtractResource());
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
        if (_stageUpAnimationEnabled && LevelNeighbours.Stages.CurrentSession is { TotalStages: > 1 } session)
        {
            SetIlvieVisibleAnimated(true);
            yield return Game.Current.Routines.Start(_stageUpCard.Show(session, () => SetIlvieVisibleAnimated(false)));
        }
        yield return Game.Current.Routines.Start(CloseAnimated());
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
        _lightAnimator.SetTrigger("Hide");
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
