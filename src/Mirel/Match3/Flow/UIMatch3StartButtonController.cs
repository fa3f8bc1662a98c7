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
