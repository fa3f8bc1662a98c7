using Mirel.Debuggers;
using UI;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>
/// Begins each attempt at a level: shows its targets and lets the player choose boosters. After a lost one it also shows the
/// loss. Before it lets the player decide, it waits for boosters that unlock.
/// </summary>
public sealed class SectionMatch3StartLocal : WindowSection<Match3Start>
{
    [Authored] private Button _startButton;
    [Authored] private Text _startButtonText;
    [Authored] private List<SelectBoosterButton> _boosterButtons = [];
    [Authored] private LevelTargets _targets;
    [Authored] private LifeLostPanel _lifeLostPanel;

    /// <summary>The ribbon of an ordinary level.</summary>
    [Authored] private Text _normalTitle;

    [Authored] private Text _hardTitle;

    /// <summary>For all of the window where nobody sighs over it.</summary>
    [Authored] private Vector2 _middle;

    /// <summary>They stand on the ground, wherever the window is.</summary>
    [Authored] private SceneObject _events;

    /// <summary>For developers.</summary>
    [Authored] private CheatElement _cheatElement;

    private bool _isNeedWaitForUnlockAnimation;
    private M3Level? _m3Level;
    private BOOSTER_TYPE[] _activeBoosters = [];
    private Action<bool, BOOSTER_TYPE[]?>? _callback;
    private bool _isStartChosen;

    /// <summary>A lost life flies away once for each loss.</summary>
    private bool _isLossUnseen;

    /// <summary>The player has decided, and nothing counts any more.</summary>
    private bool _isDecided;

    public override bool IsReusable => true;

    public override bool IsSelfAttachable => true;

    protected override bool HasAdditionalAnimation => true;

    private static bool IsLevelRunning => ObjectScene.CurrentM3Level is not null;

    public override void InitWith(Match3Start? setup)
    {
        // Whoever has asked before gets an answer, too.
        _isStartChosen = false;
        CloseCallback(null);
        _targets.ShowAll(setup?.Level.Config);
        (_m3Level, _callback, _activeBoosters) = (setup?.Level, setup?.Callback, setup?.SelectedBoosters ?? []);
        (_isDecided, _isLossUnseen) = (false, setup is { IsLoseWindow: true });
        _boosterButtons.ForEach(static button => button.IsWanted = false);
        ProcessAdditionalAnimation();
        base.InitWith(setup);
        _normalTitle.Value = _hardTitle.Value = _m3Level?.FullTitle ?? "";
        bool isHard = _m3Level is { IsHard: true };
        _normalTitle.Owner.Parent!.Active = !isHard;
        _hardTitle.Owner.Parent!.Active = isHard;
        _lifeLostPanel.Prepare(_isLossUnseen);
        var place = _isLossUnseen ? default : _middle;
        Content.Area!.AnchoredPosition = place;
        _events.Area!.AnchoredPosition = -place;
        _cheatElement.Init();
    }

    public override void OnShow()
    {
        _isNeedWaitForUnlockAnimation = false;
        foreach (var button in _boosterButtons)
            _isNeedWaitForUnlockAnimation |= button.UpdateState(_activeBoosters.Contains(button.Type)) == M3AbstractToolSelectButton.State.Unlocking;
        // Half closed, it would cover the tree beside the window.
        if (!IsLevelRunning && !UIBeanTreeController.Instance.IsEventActive)
            LoadingScreen.Prepare();
        base.OnShow();
    }

    public override void OnCloseButtonPressed()
    {
        if (_isDecided || IsAnimating)
            return;
        Decide();
        if (IsLevelRunning)
        {
            // The way back to the place closes the window.
            CloseCallback(null);
            return;
        }
        base.OnCloseButtonPressed();
        if (ObjectScene.CurrentSceneType == TypeScene.m3)
            CloseCallback(null);
        else
            LoadingScreen.Unprepare(() => CloseCallback(null));
    }

    /// <summary>Bound to the start button.</summary>
    public void StartMatch3Game()
    {
        if (_isDecided || IsAnimating)
            return;
        _isStartChosen = true;
        Decide();
        var boosters = GetActiveBoosters();
        // The way to the next attempt closes it, too.
        if (!IsLevelRunning)
            CloseWindowAnimated();
        CloseCallback(boosters);
    }

    /// <summary>Whoever closes it without the player leaves the level.</summary>
    public override void Close()
    {
        if (IsLevelRunning && !_isStartChosen && _m3Level is { IsWin: false } level)
            LevelNeighbours.Reactions.M3LevelComplete(level.Name, isWin: false);
        UIEnergyButtonController.Instance.HidePanelOnTime();
        _cheatElement.Unsubscribe();
        base.Close();
        if (!_isDecided)
            CloseCallback(null);
    }

    /// <summary>For developers: the level is won without play.</summary>
    public void DebugWinLevel() => EndLevel(static level => level.WinMatch3());

    /// <summary>For developers: the level is lost without play, and left.</summary>
    public void DebugLoseLevel()
    {
        var callback = _callback;
        EndLevel(level =>
        {
            level.LoseMatch3Debug();
            callback?.Invoke(false, null);
        });
    }

    public BOOSTER_TYPE[] GetActiveBoosters() =>
        [.. _boosterButtons.Where(static button => button.CurrentState == M3AbstractToolSelectButton.State.Selected).Select(static button => button.Type)];

    /// <summary>The last one lets the player decide.</summary>
    public void OnBoosterUnlocked()
    {
        _isNeedWaitForUnlockAnimation = _boosterButtons.Exists(static button => button.CurrentState == M3AbstractToolSelectButton.State.Unlocking);
        if (!_isNeedWaitForUnlockAnimation)
            LetDecide();
    }

    protected override void SetText() => _startButtonText.Value = Localization.String(IsLevelRunning ? "m3.window.level.restart" : "m3.window.level.start");

    protected override void OnWindowShowAnimationComplete()
    {
        base.OnWindowShowAnimationComplete();
        if (!_isNeedWaitForUnlockAnimation)
            LetDecide();
        if (_isLossUnseen)
            _lifeLostPanel.AnimateSadIlvie();
        _isLossUnseen = false;
    }

    protected override void UpdateWaitingVisual(bool isWaiting)
    {
        _startButton.Owner.Active = !isWaiting;
        base.UpdateWaitingVisual(isWaiting);
    }

    protected override void OnHideSection()
    {
        LoadingScreen.Unprepare(null);
        _activeBoosters = GetActiveBoosters();
        base.OnHideSection();
    }

    private void EndLevel(Action<M3Level> end)
    {
        if (_isDecided || IsAnimating || _m3Level is not { } level)
            return;
        (_isStartChosen, _callback) = (true, null);
        Decide();
        UIBorder.CompleteGameFromUI();
        LoadingScreen.Unprepare(() =>
        {
            Close();
            end(level);
        });
    }

    private void LetDecide()
    {
        if (_isDecided)
            return;
        CompleteAdditionalAnimation();
        UpdateWaitingVisual(false);
    }

    private void Decide()
    {
        _isDecided = true;
        UpdateWaitingVisual(true);
    }

    private void CloseCallback(BOOSTER_TYPE[]? boosters)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(_isStartChosen, boosters);
    }
}
