using System.Globalization;
using UI;
using UI.Drop;
using UI.Setup.MainUI;

namespace Match3.Infrastructure;

/// <summary>
/// Puts the button that plays the next level on the main bar, where the rules of the game want one. Boosters that the player
/// wins fly there; it can't be pressed until they have settled.
/// </summary>
public sealed class UIMatch3StartButtonController
    : UnlockableMainUIPanelController<UIMatch3StartButtonController, StartMatch3ButtonSetup>, IPlayButton, IPassiveCounter, IDropAcceptor
{
    private const float TimeToSettle = 1;

    private StartMatch3GameButton? _button;

    public bool NeedToShowStartButton => ConfigMatch3.Instance.UseSingleButton && NeedToShowPanel;

    public Vector2? GetDropPosition() => _button.Alive()?.Owner.Position.AsVector2();

    public void DropStarted(string item, int amount) => ShowPassiveButton();

    public void DropFinished(string item, int amount)
    {
        _button.Alive()?.Bounce();
        Loom.DelayCall(ShowButtonActiveIfNeed, TimeToSettle);
    }

    public void ShowPassiveButton()
    {
        _button.Alive()?.Show(IsFeatureStarted);
        _button.Alive()?.SetButtonEnabled(false);
    }

    public void ShowButtonActiveIfNeed()
    {
        _button.Alive()?.Show(NeedToShowPanel);
        _button.Alive()?.SetButtonEnabled(true);
    }

    protected override void Init()
    {
        base.Init();
        UpdateButtonShow();
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.UnsettledWin, M3LevelController.SettleWin);
    }

    protected override void ChangePanelState(bool needShowPanel) => UpdateButtonShow();

    private void UpdateButtonShow()
    {
        if (!_button.IsAlive() && NeedToShowStartButton)
            _button = InterfaceController.Instance.ShowUIButton(StartMatch3ButtonSetup.Create(), isShow: true) as StartMatch3GameButton;
        _button.Alive()?.Show(NeedToShowStartButton);
    }
}

/// <summary>Shows the number of the player's next level, and whether it is a hard one.</summary>
public sealed class StartMatch3GameButton : UIMainButton<StartMatch3ButtonSetup>
{
    [Authored] private Button _button = null!;
    [Authored] private SceneObject _normalLevelRoot = null!;
    [Authored] private Text _normalLevelText = null!;
    [Authored] private SceneObject _hardLevelRoot = null!;
    [Authored] private Text _hardLevelText = null!;
    [Authored] private UIScaleBounce _bounce = null!;

    public void SetButtonEnabled(bool isEnabled) => _button.Enabled = isEnabled;

    public void Bounce() => _bounce.Impulse();

    protected override void Init()
    {
        M3LevelController.OnLevelResult -= Refresh;
        M3LevelController.OnLevelResult += Refresh;
        Refresh(null);
    }

    protected override void OnButtonClickWhenReady() => M3LevelController.StartCurrentM3Level();

    protected override void OnDestroyed() => M3LevelController.OnLevelResult -= Refresh;

    private void Refresh(M3Level? ended)
    {
        bool isHard = M3LevelController.IsCurrentLevelHard;
        _normalLevelRoot.Active = !isHard;
        _hardLevelRoot.Active = isHard;
        _normalLevelText.Value = _hardLevelText.Value = M3LevelController.CurrentLevelId.ToString(CultureInfo.InvariantCulture);
        // After the last one there is none to name.
        _normalLevelText.Owner.Active = M3LevelController.CurrentLevel is not null;
    }
}
