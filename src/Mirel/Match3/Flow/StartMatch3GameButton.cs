using System.Globalization;
using UI;
using UI.Setup.MainUI;

namespace Match3.Infrastructure;

/// <summary>Shows the number of the player's next level, and whether it is a hard one.</summary>
public sealed class StartMatch3GameButton : UIMainButton<StartMatch3ButtonSetup>
{
    [Authored] private Button _button;
    [Authored] private SceneObject _normalLevelRoot;
    [Authored] private Text _normalLevelText;
    [Authored] private SceneObject _hardLevelRoot;
    [Authored] private Text _hardLevelText;
    [Authored] private UIScaleBounce _bounce;
    private int _shownLevel;

    public void SetButtonEnabled(bool isEnabled) => _button.Enabled = isEnabled;

    public void Bounce() => _bounce.Impulse();

    protected override void Init() => Refresh();

    protected override void OnButtonClickWhenReady() => M3LevelController.StartCurrentM3Level();

    protected override void OnFrame()
    {
        if (_shownLevel != M3LevelController.CurrentLevelId)
            Refresh();
    }

    private void Refresh()
    {
        _shownLevel = M3LevelController.CurrentLevelId;
        bool isHard = M3LevelController.IsCurrentLevelHard;
        _normalLevelRoot.Active = !isHard;
        _hardLevelRoot.Active = isHard;
        _normalLevelText.Value = _hardLevelText.Value = _shownLevel.ToString(CultureInfo.InvariantCulture);
        // After the last one there is none to name.
        _normalLevelText.Owner.Active = M3LevelController.CurrentLevel is not null;
    }
}
