using Kernova.UI.Setup;
using UI.Drop;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Shows the energy on the main bar, and over anything else while some flies there.</summary>
public sealed class UIEnergyButtonController : MBSingleton<UIEnergyButtonController>, IMainUIPanel, IDropTarget, IDropAcceptor
{
    private readonly TimedShow _showForDrop;
    private EnergyUIButton? _button;
    private bool _isActiveInUi;
    private int _dropsExpected;

    public UIEnergyButtonController() => _showForDrop = new TimedShow(UpdatePanelState);

    public string Id => AbstractSetup.KeyName(typeof(EnergyButton));

    public static void ShowPanelForDrop(float seconds) => Instance.ShowPanelOnTime(seconds);

    public void InitPanel()
    {
        EnergyFeature.Changed += UpdatePanelState;
        UpdatePanelState();
    }

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        _isActiveInUi = isNeedShow;
        UpdatePanelState();
    }

    public void UpdatePanelState()
    {
        if (!_button.IsAlive())
            _button = InterfaceController.Instance.ShowUIButton(EnergyButton.Create(), isShow: true) as EnergyUIButton;
        _button.Alive()?.Show(EnergyFeature.IsActive && (_isActiveInUi || _showForDrop.IsOn));
        // While it shows only for what flies there, a press would lay a window over what gives it.
        _button.Alive()?.SetButtonEnabled(_isActiveInUi);
    }

    /// <summary>A later call counts anew.</summary>
    public void ShowPanelOnTime(float seconds) => _showForDrop.Start(seconds);

    public void HidePanelOnTime() => _showForDrop.End();

    public Vector2? GetDropPosition() => _button.Alive()?.GetDropPosition();

    public void DropStarted(string item, int amount)
    {
        if (_button.Alive() is not { } button)
            return;
        _dropsExpected++;
        button.IsAwaiting = true;
        if (_isActiveInUi || InterfaceController.Instance.IsTimePaused || _dropsExpected > 1)
            return;
        button.Show(true);
        button.SetButtonEnabled(false);
    }

    /// <summary>One that was announced may land in many pieces.</summary>
    public void DropFinished(string item, int amount)
    {
        if (_button.Alive() is not { } button)
            return;
        button.HighlightIcon();
        button.UpdateAmountAnimated();
        if (_dropsExpected == 0 || --_dropsExpected > 0)
            return;
        button.IsAwaiting = false;
        UpdatePanelState();
    }

    protected override void OnDestroyed() => EnergyFeature.Changed -= UpdatePanelState;
}
