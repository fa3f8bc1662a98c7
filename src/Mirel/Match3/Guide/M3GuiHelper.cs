using GameCommands.KontagentCustomEvents;
using KontagentCustomEvents;
using Match3.ECS.Listeners;
using Match3.ECS.View;
using Match3.Hud;
using minievents;

namespace Match3;

/// <summary>
/// Opens a level: shows what is to be collected and, the first times, teaches something new step by step. Until that is over the
/// player can only do what is shown.
/// </summary>
public sealed class M3GuiHelper : Component, IMovesListener
{
    private const float PauseBeforeTutorial = 1.2f;
    private const float PauseBeforeGameplay = 0.6f;

    private readonly AwaitedGesture _gesture = new();
    private M3Level _level = null!;
    private SectionMatch3Game _display = null!;
    private TutorialPointer _pointer = null!;
    private ListenersHolder? _listenersHolder;
    private int _remainingTurnsToWait;

    /// <summary>A record brings what the scroll of that day has cast.</summary>
    private bool _canCastSpell;

    /// <summary>The player is still being led.</summary>
    public bool IsTutorialActive { get; private set; } = true;

    /// <summary>From where to where on the screen; null while the player can do as they like, or nothing.</summary>
    public (System.Numerics.Vector2 From, System.Numerics.Vector2 To)? WantedGesture => _gesture.IsAwaited ? _gesture.Example : null;

    public void Begin(SectionMatch3Game display, Match3Controller controller, M3Level level)
    {
        (_display, _level) = (display, level);
        _pointer = new TutorialPointer(display, _gesture, isDisplayBright: ConfigMatch3Tutorial.Instance.TutorialUnfadedHud?.Contains(level.Name) == true);
        if (controller.Get<MoveHintView>() is { } hints)
        {
            hints.IsHeldBack = () => IsTutorialActive;
            hints.NoMatchesAnnounced += () => display.ShowPopup(PopupType.NoMatches);
        }
        _canCastSpell = !controller.IsRecordReplaying;
        display.LockActions();
        StartRoutine(Lead(isReplay: controller.IsRecordReplaying));
    }

    void IMovesListener.OnMoveMade()
    {
        if (_remainingTurnsToWait > 0 && --_remainingTurnsToWait == 0)
            _display.LockActions();
    }

    void IMovesListener.OnMovesChanged(int amount)
    {
    }

    void IMovesListener.OnNoMovesLeft()
    {
    }

    protected override void OnEnabled()
    {
        _listenersHolder = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listenersHolder.Subscribe<IMovesListener>(this);
        UIBorder.OnAspectChanged += FollowWindow;
    }

    protected override void OnDisabled()
    {
        UIBorder.OnAspectChanged -= FollowWindow;
        _listenersHolder?.Dispose();
    }

    protected override void OnFrame()
    {
        if (!IsTutorialActive)
            return;
        // Touches on a window over the level are not meant for the lesson.
        if (_display.Owner.ActiveInTree)
            _gesture.Watch();
        if (UIBorder.IsGameComplete || UIBorder.Instance is { IsBonusTime: true })
            EndCurrentTutorial();
    }

    /// <summary>Empty when the player has seen it often enough. It counts from its beginning, so that nobody is led through it for ever.</summary>
    private static List<TokenTutorialStep> TakeTutorial(string level)
    {
        var rules = ConfigMatch3Tutorial.Instance;
        if (rules.GetLevelTutorial(level) is not { Count: > 0 } steps
            || SaveFacade.Tutorials.GetTutorialCompletedCount(level) >= rules.GetLevelTutorialRepeats(level))
            return [];
        SaveFacade.Tutorials.SetTutorialPassed(level);
        return steps;
    }

    private static void UnlockBooster(BOOSTER_TYPE type)
    {
        const int Enough = 3;
        Boosters.Unlock(type);
        int missing = Enough - Boosters.GetBoosterAmount(type);
        if (missing > 0)
            Boosters.AddBooster(type, ItemTypeEnum.GRIND, missing);
    }

    private void FollowWindow() => StartRoutine(FollowLayout());

    private IEnumerator<Wait> FollowLayout()
    {
        // Under a window nothing beside the board has its place.
        while (!_display.Owner.ActiveInTree)
            yield return Wait.NextFrame;
        yield return Wait.EndOfFrame;
        _pointer.Follow();
    }

    /// <summary>A fault on the way must not leave the player before a dark board that doesn't listen.</summary>
    private IEnumerator<Wait> Lead(bool isReplay)
    {
        yield return StartRoutine(RunStartInfo(isReplay));
        if (!UIBorder.IsGameStarted)
            UIBorder.Instance?.StartGameplay();
        EndCurrentTutorial();
    }

    private IEnumerator<Wait> RunStartInfo(bool isReplay)
    {
        var tutorial = isReplay ? [] : TakeTutorial(_level.Name);
        foreach (var step in tutorial)
        {
            if (TutorialPointer.GetTool(step.Gui) is { } tool)
                UnlockBooster(tool);
        }
        _display.UpdateSection();
        yield return StartRoutine(ShowTargetsDialog());
        _display.ToggleFading(isOn: false, 0.6f);
        if (tutorial.Count > 0)
            yield return StartRoutine(RunTutorial(tutorial));
        EndCurrentTutorial();
        // A level that was won while it was explained has no use for boosters any more; the next one has.
        bool isOver = UIBorder.IsGameComplete || Contexts.sharedInstance.state.isTargetsReached;
        bool castsSpell = _canCastSpell && MagicScrollBehaviourComponent.NeedCast && !isOver;
        if (UIBorder.IsGameStarted && !castsSpell)
            yield break;
        _display.LockActions();
        yield return Wait.Seconds(PauseBeforeGameplay);
        yield return StartRoutine(StartGameplay());
        if (castsSpell)
        {
            _display.ToggleFading(isOn: true, 0.5f);
            yield return StartRoutine(_display.ProcessMagicScroll());
            _display.ToggleFading(isOn: false, 0.6f);
        }
    }

    /// <summary>A touch cuts it short.</summary>
    private IEnumerator<Wait> ShowTargetsDialog()
    {
        yield return Wait.Seconds(0.3f);
        TrackLoadingTempCommand.Send("goal_popup", _level.Name);
        _display.ToggleFading(isOn: true, 0.5f);
        _display.HelperDialog.ShowTargets();
        AudioManager.PlaySound(SoundEnum.OpenWindow);
        AudioManager.PlaySound(M3SoundEnum.StartLevel);
        yield return Wait.Seconds(0.8f);
        for (float left = 0.5f; left > 0 && Input.Touches.Count == 0; left -= Time.Delta)
            yield return Wait.NextFrame;
        _display.HelperDialog.Hide();
        AudioManager.PlaySound(SoundEnum.CloseWindow);
        yield return Wait.Seconds(0.4f);
    }

    private IEnumerator<Wait> RunTutorial(List<TokenTutorialStep> steps)
    {
        yield return Wait.Seconds(PauseBeforeTutorial);
        for (int i = 0; i < steps.Count && IsTutorialActive; i++)
        {
            var step = steps[i];
            TrackLoadingTempCommand.Send("m3_tutor_start", _level.Name, $"{i + 1}");
            yield return StartRoutine(RunStep(step));
            TrackLoadingTempCommand.Send("m3_tutor_finish", _level.Name, $"{i + 1}");
            _pointer.Hide();
            if (step.WaitAfterStepTime > 0)
                yield return Wait.Seconds(step.WaitAfterStepTime);
        }
        new TrackMatch3TutorialViewedCommand(_level.Name).Execute();
        while (!Contexts.sharedInstance.IsBoardCalmed())
            yield return Wait.NextFrame;
    }

    /// <summary>First the player does what is shown, then some moves of their own.</summary>
    private IEnumerator<Wait> RunStep(TokenTutorialStep step)
    {
        _pointer.Show(step);
        while (_gesture.IsAwaited)
            yield return Wait.NextFrame;
        if (step.WaitForTurns == 0 || !IsTutorialActive)
            yield break;
        // The board takes no moves before.
        yield return StartRoutine(StartGameplay());
        _remainingTurnsToWait = step.WaitForTurns;
        _display.UnlockActions();
        while (_remainingTurnsToWait > 0 && IsTutorialActive)
            yield return Wait.NextFrame;
    }

    private static IEnumerator<Wait> StartGameplay()
    {
        if (UIBorder.IsGameStarted || UIBorder.Instance is not { } border)
            yield break;
        border.StartGameplay();
        border.ShowRandomStartEffect();
        yield return Wait.Seconds(Configuration.Settings.InjectBoostersLaggingTime * border.GetStartBoostersCount());
    }

    private void EndCurrentTutorial()
    {
        IsTutorialActive = false;
        _display.UnlockActions();
        _gesture.Forget();
        _pointer.Hide();
    }
}
