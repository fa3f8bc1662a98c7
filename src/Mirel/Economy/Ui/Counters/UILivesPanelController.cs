using System.Numerics;
using Engine;
using Kernova.UI;
using UI.Drop;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Shows the lives on the main bar, and over anything else while some fly there.</summary>
public sealed class UILivesPanelController : UnlockableMainUIPanelController<UILivesPanelController, LivesCommonButton>, IDropTarget
{
    private LivesCommonUIButton? _button;
    private bool _showPanelForDrop;
    private int _timedShows;

    public static void ShowPanelForDrop(float seconds) => Instance.ShowPanelOnTime(seconds);

    /// <summary>A later call counts anew.</summary>
    public void ShowPanelOnTime(float seconds)
    {
        _showPanelForDrop = true;
        RefreshButton();
        int show = ++_timedShows;
        Loom.DelayCall(() =>
        {
            if (show == _timedShows)
                HidePanelOnTime();
        }, seconds);
    }

    public void HidePanelOnTime()
    {
        _showPanelForDrop = false;
        RefreshButton();
    }

    public void ShowAsEndlessLives() => _button.Alive()?.ShowAsEndlessLives();

    public Vector2? GetDropPosition() => _button.Alive()?.GetDropPosition();

    public void RefreshButton() => _button.Alive()?.Show(NeedToShowPanel || _showPanelForDrop, PanelState);

    protected override void Init()
    {
        _button = InterfaceController.Instance.ShowUIButton(LivesCommonButton.Create(), isShow: true) as LivesCommonUIButton
            ?? throw new InvalidOperationException("The template of the lives button has no LivesCommonUIButton.");
        _button.HideInstant();
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => RefreshButton();
}
