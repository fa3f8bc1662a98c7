using System.Globalization;
using UI;
using UI.Setup.MainUI;

namespace Match3.Infrastructure;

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
