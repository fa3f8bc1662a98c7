using UI.Drop;
using UI.Setup.MainUI;
using UI.Setup.Message;

namespace UI;

/// <summary>Shows the player's level on the main bar, and each new one in a window when the player has time for it.</summary>
public sealed class UILevelController : UnlockableMainUIPanelController<UILevelController, LevelExperienceButton>, IDropTarget
{
    /// <summary>What the player has not seen yet.</summary>
    private Levelup? _levelUp;
    private LevelExperienceUIButton? _levelExperienceButton;

    public void Refresh() => ExperienceManager.Instance.CheckLevelUp();

    /// <summary>Levels that wait together share a window.</summary>
    public void AddLevelUpToQueue(int level, string name)
    {
        if (!InterfaceNeighbours.Course.IsSkippingNow)
            _levelUp = Levelup.Create(level, name, _levelUp?.FirstLevel);
    }

    public void ShowWindow()
    {
        InterfaceController.Instance.ShowWindow(_levelUp);
        _levelUp = null;
    }

    public Vector2? GetDropPosition() => _levelExperienceButton.Alive()?.Owner.Position.AsVector2();

    protected override void Init()
    {
        if (!ExperienceManager.IsInitialized)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Try to init Exp UI but ExperienceManager is Not Initialized!"));
            return;
        }
        _levelExperienceButton = InterfaceController.Instance.GetUIButton(LevelExperienceButton.Create()) as LevelExperienceUIButton;
        ExperienceManager.Instance.OnLevelChanged += AddLevelUpToQueue;
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.LevelUp, ShowWindow);
        Refresh();
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => _levelExperienceButton.Alive()?.Show(needShowPanel);

    protected override void OnDestroyed()
    {
        ExperienceManager.Instance.OnLevelChanged -= AddLevelUpToQueue;
        base.OnDestroyed();
    }
}
