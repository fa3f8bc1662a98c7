using System.Numerics;
using Engine;
using Kernova.UI;
using UI.Setup.MainUI;

namespace Match3.Infrastructure;

/// <summary>Puts the button that plays the next level on the main bar.</summary>
public sealed class UIMatch3StartButtonController : UnlockableMainUIPanelController<UIMatch3StartButtonController, StartMatch3ButtonSetup>, IPlayButton
{
    private StartMatch3GameButton? _button;

    public Vector2? GetDropPosition() => _button.Alive()?.Owner.Position is { } place ? new Vector2(place.X, place.Y) : null;

    protected override void Init()
    {
        if (InterfaceController.Instance.ShowUIButton(StartMatch3ButtonSetup.Create(), isShow: true) is StartMatch3GameButton button)
        {
            button.Hide();
            _button = button;
        }
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel);
}

public sealed class StartMatch3GameButton : UIMainButton<StartMatch3ButtonSetup>
{
    [Authored] private Text? _levelText;

    public override void Show()
    {
        _levelText.Alive()?.Value = $"{M3LevelController.CurrentLevelId}";
        base.Show();
    }

    protected override void OnButtonClickWhenReady() => M3LevelController.StartCurrentM3Level();
}
