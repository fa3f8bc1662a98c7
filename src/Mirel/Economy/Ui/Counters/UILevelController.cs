using Mirel.Economy;
using UI.Drop;
using UI.Setup.MainUI;
using UI.Setup.Message;

namespace UI;

/// <summary>Shows the player's level on the main bar, and each new one in a window when the player has time for it.</summary>
public sealed class UILevelController : UnlockableMainUIPanelController<UILevelController, LevelExperienceButton>, IDropTarget
{
    private readonly List<Levelup> _levelUpQueue = [];

    /// <summary>The frame in which the last level was reached.</summary>
    private long _lastRise;
    private LevelExperienceUIButton? _levelExperienceButton;

    public void Refresh() => ExperienceManager.Instance.CheckLevelUp();

    /// <summary>Levels that are reached at once, as when the rules have changed since the last game, share a window.</summary>
    public void AddLevelUpToQueue(int level, string name)
    {
        if (Neighbours.Course.IsSkippingNow)
            return;
        if (_levelUpQueue is [.., var last] && _lastRise == Time.Frame)
            _levelUpQueue[^1] = Levelup.Create(level, name, last.FirstLevel);
        else
            _levelUpQueue.Add(Levelup.Create(level, name));
        _lastRise = Time.Frame;
    }

    /// <summary>One for each call, the oldest first.</summary>
    public void ShowWindow()
    {
        if (_levelUpQueue is not [var levelUp, ..])
            return;
        _levelUpQueue.RemoveAt(0);
        InterfaceController.Instance.ShowWindow(levelUp);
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
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.LevelUp, () =>
        {
            ShowWindow();
            return false;
        });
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
