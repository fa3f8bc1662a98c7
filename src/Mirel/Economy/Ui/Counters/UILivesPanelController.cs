using UI.Drop;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Shows the lives on the main bar, and over anything else while some fly there.</summary>
public sealed class UILivesPanelController : UnlockableMainUIPanelController<UILivesPanelController, LivesCommonButton>, IDropTarget
{
    private readonly TimedShow _showForDrop;
    private LivesCommonUIButton? _button;

    public UILivesPanelController() => _showForDrop = new TimedShow(RefreshButton);

    public static void ShowPanelForDrop(float seconds) => Instance.ShowPanelOnTime(seconds);

    /// <summary>A later call counts anew.</summary>
    public void ShowPanelOnTime(float seconds) => _showForDrop.Start(seconds);

    public void HidePanelOnTime() => _showForDrop.End();

    public void ShowAsEndlessLives() => _button.Alive()?.ShowAsEndlessLives();

    /// <summary>Points the player to the number.</summary>
    public void BounceImpulse() => _button.Alive()?.BounceImpulse();

    public Vector2? GetDropPosition() => _button.Alive()?.GetDropPosition();

    /// <summary>While it shows only for what flies there, a press would lay a window over what gives it.</summary>
    public void RefreshButton() =>
        _button.Alive()?.Show(NeedToShowPanel || _showForDrop.IsOn, PanelState, canBePressed: NeedToShowPanel);

    protected override void Init()
    {
        _button = InterfaceController.Instance.ShowUIButton(LivesCommonButton.Create(), isShow: true) as LivesCommonUIButton
            ?? throw new InvalidOperationException("The template of the lives button has no LivesCommonUIButton.");
        _button.HideInstant();
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => RefreshButton();
}
