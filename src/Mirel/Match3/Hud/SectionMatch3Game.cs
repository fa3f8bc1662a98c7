using Kernova.UI.Setup;
using Match3.ECS.Listeners;
using Match3.Windows;
using minievents;
using UI.Setup.Match3;

namespace Match3.Hud;

/// <summary>
/// What stands beside the board: the title, the moves that are left, what is still to be collected, the wand and the way out. One
/// stands for each level; windows over the level hide it.
/// </summary>
public sealed partial class SectionMatch3Game : UIPanel<Match3Game>, ILevelDisplay
{
    private const float ShownDarkness = 0.5f;
    private const float PlateWidth = 211;
    private const float PlateHeight = 66;
    private const float TargetHeight = 60;

    /// <summary>Of the plate above the board, where targets stand side by side.</summary>
    private const float WidePlateMargin = 50;

    private const float TargetWidth = 150;
    private const float WidestTargets = 520;
    private const float WidestTargetsBesidePig = 462;
    private const float ScrollDelay = 0.8f;

    [Authored] private Text _levelName;

    /// <summary>For developers: the recorded game that is being played.</summary>
    [Authored] private Text _recordName;

    [Authored] private Button _exitButton;
    [Authored] private SceneObject _objectivesPanel;
    [Authored] private TargetPanelViewAnimator _objectivesAnimator;
    [Authored] private List<ObjectiveItem> _objectiveItems = [];

    /// <summary>Between targets that stand one under the other.</summary>
    [Authored] private List<SceneObject> _targetLines = [];

    [Authored] private TargetCoinsItem _targetCoinsItem;
    [Authored] private M3GameMovesCounter _moves;
    [Authored] private WandToolButton _wandToolButton;
    [Authored] private PopupVisual _popupVisual;
    [Authored] private MagicScrollBehaviourComponent _magicScroll;
    [Authored] private PiggyCoinsAnimator _piggyCoins;
    [Authored] private Image _fader;

    /// <summary>Keeps the player from the board and from the buttons.</summary>
    [Authored] private SceneObject _fullscreenHelpHolder;

    /// <summary>They make room for the piggy bank.</summary>
    [Authored] private List<PlaceAboveBoard> _pigPadders = [];

    private UIPiggyBankPanelController _piggyBank = null!;
    private ListenersHolder? _listenersHolder;

    /// <summary>Of the current level.</summary>
    [AlwaysAlive]
    public static SectionMatch3Game? Instance { get => field.Alive(); private set; }

    [Authored]
    public DialogVisual HelperDialog { get; private set; }

    [Authored]
    public HelperHandController HelperHand { get; private set; }

    /// <summary>Darkens everything but what the guide speaks of.</summary>
    [Authored]
    public HelpFaderInterface GuideFader { get; private set; }

    /// <summary>Darkens only the board and the sky, behind what stands beside them.</summary>
    [Authored]
    public HelpFaderInterface BoardFader { get; private set; }

    /// <summary>What flies between the board and what stands beside it. A window over the level hides and holds it.</summary>
    [Authored]
    public SceneObject Flights { get; private set; }

    public Vector2 MovesPosition => _moves.Owner.Position.AsVector2();

    /// <summary>With the ribbon above them.</summary>
    [Authored]
    public Area ObjectivesRect { get; private set; }

    public float TimeToFlyingsArrive => (float)Math.Max(0, _lastFlyingItemArriveTime - Time.Now);

    private static StateContext State => Contexts.sharedInstance.state;

    public override void InitWith(Match3Game? setup)
    {
        base.InitWith(setup);
        if (UIBorder.Instance is not { } border)
            return;
        if (!border.IsUIExist)
        {
            Instance = this;
            LevelNeighbours.Display = this;
            FillData();
            // What the attempt before has left. A window over the level comes here, too, and leaves the guide as it is.
            Flights.DestroyChildren();
            _flying.Clear();
            _popupVisual.ResetPopup();
            _piggyCoins.Hide();
            GuideFader.Hide();
            BoardFader.Hide();
            _targetCoinsItem.Hide();
            HelperHand.Hide();
            HelperDialog.Hide();
            ToggleFading(isOn: false, 0);
            border.OnUICreated();
        }
        InterfaceController.Instance.ShowCanvas(true);
        UpdateSection();
        ToggleButtons(UIBorder.Instance is { IsBonusTime: false } && !UIBorder.IsGameComplete);
    }

    /// <summary>Where something is at which the guide points.</summary>
    public Vector2 GetElementPosition(SelectableElement element)
    {
        SceneObject? target = element switch
        {
            >= SelectableElement.Target1 and <= SelectableElement.Target4 => _objectiveItems[element - SelectableElement.Target1].Owner,
            >= SelectableElement.Tool1 and <= SelectableElement.Tool4 => _wandToolButton.Owner,
            _ => null,
        };
        return target?.Position.AsVector2() ?? default;
    }

    public void HideMatch3()
    {
        Owner.Active = false;
        UIBorder.Instance?.ShowBoard(false);
    }

    /// <summary>The last window over the level has gone. A board that still shows its end has to come back, too: the level waits for it.</summary>
    public void ShowMatch3()
    {
        bool isOver = UIBorder.IsGameComplete && ObjectScene.CurrentM3Level is not { IsWin: false, IsLost: false };
        if (isOver || ObjectScene.IsSceneLoading)
            return;
        _popupVisual.ResetPopup();
        Owner.Active = true;
        UIBorder.Instance?.ShowBoard(true);
        UpdateSection();
        // The game's window may have another shape by now.
        StartRoutine(FollowBoard());
    }

    /// <summary>The guide leads: the player can only do what it shows.</summary>
    public void LockActions() => _fullscreenHelpHolder.Active = true;

    public void UnlockActions() => _fullscreenHelpHolder.Active = false;

    public void ShowPopup(PopupType type) => _popupVisual.ShowPopup(type);

    public void ShowBonusTime() => ShowPopup(PopupType.BonusTime);

    public void ToggleButtons(bool isInteractable)
    {
        _exitButton.Interactable = isInteractable;
        _wandToolButton.SetInteractable(isInteractable);
    }

    /// <summary>Darkens the board a little.</summary>
    public void ToggleFading(bool isOn, float time)
    {
        Tween.Cancel(_fader.Owner);
        if (time <= 0)
        {
            (_fader.Owner.Active, _fader.Alpha) = (isOn, isOn ? ShownDarkness : 0);
            return;
        }
        if (isOn)
            _fader.Owner.Active = true;
        Tween.Alpha(_fader, isOn ? ShownDarkness : 0, time).Then(() => _fader.Owner.Active = isOn);
    }

    /// <summary>The magic scroll puts its boosters on the board. Ends when it has gone.</summary>
    public IEnumerator<Wait> ProcessMagicScroll()
    {
        if (!MagicScrollBehaviourComponent.NeedCast)
            yield break;
        yield return Wait.RealSeconds(ScrollDelay);
        // No routines of this display: a window over the level would end them, and the boosters would be lost.
        var cast = _magicScroll.Cast(static icon =>
        {
            LevelNeighbours.Boosters.Prepare(new TokenReward(icon.ResourceItem, 1), icon.Owner.Area!, allowBoosterSpawnPoints: true);
            LevelNeighbours.Boosters.AddOnBoard();
            icon.SetActive(false);
        });
        while (cast.MoveNext())
            yield return cast.Current;
        var farewell = _magicScroll.DisappearAnimated();
        while (farewell.MoveNext())
            yield return farewell.Current;
        _magicScroll.DetachView();
    }

    /// <summary>Counts have changed.</summary>
    public void UpdateSection()
    {
        ShowCounts();
        _moves.Show(State.hasMoves ? State.moves.Count : 0);
        _wandToolButton.SetSelected(UIBorder.Instance is { IsWandSelected: true });
    }

    /// <summary>Only while nothing moves on the board.</summary>
    public void SelectWand(bool isSelected)
    {
        if (UIBorder.Instance is not { } border || border.IsWandSelected == isSelected)
            return;
        if (isSelected && !Contexts.sharedInstance.IsBoardCalmed())
        {
            AudioManager.PlaySound(M3SoundEnum.SwapBack);
            return;
        }
        border.IsWandSelected = isSelected;
        _wandToolButton.SetSelected(isSelected);
        if (!isSelected)
        {
            BoardFader.Hide();
            return;
        }
        ShowWandCells();
        AudioManager.PlaySound(M3SoundEnum.SingleBoosterSelect);
    }

    /// <summary>Until it has been used, the player can't put it back.</summary>
    public void SelectWandForTutorial()
    {
        SelectWand(true);
        _wandToolButton.SetInteractable(false);
    }

    public void UnlockWandFromTutorial() => _wandToolButton.SetInteractable(true);

    /// <summary>Bound to the house; the back key does the same.</summary>
    public void OnExitButtonClick()
    {
        if (_fullscreenHelpHolder.Active || UIBorder.Instance is null or { IsBonusTime: true } || UIBorder.IsGameComplete || State.isTargetsReached
            || ObjectScene.IsSceneLoading || ObjectScene.CurrentM3Level is not { } level)
        {
            return;
        }
        if (UIBorder.Instance.IsWandSelected)
            SelectWand(false);
        else if (!level.IsFirstMoveMade)
            level.Terminate();
        else
            InterfaceController.Instance.ShowWindow(Match3Pause.Create());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Screen.Changed += FollowWindow;
        _piggyBank = UIPiggyBankPanelController.Instance;
        _piggyBank.OnPiggyVisibilityChanged += SetPiggyPaddersActive;
    }

    protected override void OnDestroyed()
    {
        Screen.Changed -= FollowWindow;
        _piggyBank.OnPiggyVisibilityChanged -= SetPiggyPaddersActive;
        _listenersHolder?.Dispose();
        _magicScroll.DetachView();
        if (LevelNeighbours.Display == this)
            LevelNeighbours.Display = ILevelDisplay.None;
    }

    private void FillData()
    {
        _levelName.Value = ObjectScene.CurrentM3Level?.FullTitle ?? "";
        string record = GameRecordHandler.CurrentRecordName;
        _recordName.Value = $"({record})";
        _recordName.Owner.Active = SysConsts.IsDebug && record.Length > 0;
        var targets = State.GetTargetsSortedByPriority();
        for (int i = 0; i < _objectiveItems.Count; i++)
        {
            if (i < targets.Length)
                _objectiveItems[i].Show(Configuration.ViewPrefabs.GetTargetSprite(targets[i]), targets[i].target.TargetAmount);
            else
                _objectiveItems[i].Hide();
        }
        ArrangeTargets();
        _objectivesAnimator.Show();
    }

    /// <summary>The guide darkens by itself.</summary>
    private void ShowWandCells()
    {
        if (UIBorder.Instance is { IsWandSelected: true } border && !_fullscreenHelpHolder.Active)
            BoardFader.ShowCells(border.GetFieldMask());
    }

    private void SetPiggyPaddersActive(bool value) => _pigPadders.ForEach(padder => padder.MakeRoomForPig(value));

    private void FollowWindow()
    {
        ArrangeTargets();
        StartRoutine(FollowBoard());
    }

    private IEnumerator<Wait> FollowBoard()
    {
        yield return Wait.EndOfFrame;
        ShowWandCells();
    }

    private void ArrangeTargets()
    {
        var items = _objectiveItems.FindAll(static item => item.Owner.Active);
        bool isRow = UIBorder.IsDisplayAbove;
        float widest = UIPiggyBankPanelController.Instance.IsFeatureStarted ? WidestTargetsBesidePig : WidestTargets;
        float width = MathF.Min(TargetWidth, widest / items.Count);
        _objectivesPanel.Area!.Size = isRow
            ? new Vector2(MathF.Max(PlateWidth, WidePlateMargin + width * items.Count), PlateHeight + TargetHeight)
            : new Vector2(PlateWidth, PlateHeight + TargetHeight * items.Count);
        for (int i = 0; i < items.Count; i++)
            items[i].Owner.Area!.AnchoredPosition = isRow
                ? new Vector2((i - (items.Count - 1) / 2f) * width, -PlateHeight)
                : new Vector2(0, -PlateHeight - TargetHeight * i);
        _targetLines.ForEach(line => line.Active = !isRow);
    }
}
