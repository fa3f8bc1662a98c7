using UI.Drop;
using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>Shows the button of the other stories from the first one on that the player can look at.</summary>
public sealed class UICentralNavigatorController : UnlockableMainUIPanelController<UICentralNavigatorController, CentralNavigatorButton>, IDropTarget
{
    private CentralNavigatorUIButton? _centralNavigationButton;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    private static bool HasStories => Manager.QuestLines.Any(static questLine =>
        questLine is { Type: QuestLineTypeEnum.SideQuestLine or QuestLineTypeEnum.SpecialQuestLine, CurrentState: not QuestLineStateEnum.Locked });

    public void Refresh()
    {
        if (_centralNavigationButton.Alive() is not { } button)
            return;
        bool isShown = NeedToShowPanel && HasStories;
        if (isShown)
            button.Refresh();
        button.Show(isShown);
    }

    public void UpdateState(GlobalQuestLine questLine) => Refresh();

    public Vector2? GetDropPosition() => (_centralNavigationButton.Alive()?.Owner ?? Owner).Position.AsVector2();

    protected override void Init()
    {
        Manager.QuestLineStateChanged += UpdateState;
        Manager.QuestLineViewed += UpdateState;
        _centralNavigationButton = InterfaceController.Instance.ShowUIButton(CentralNavigatorButton.Create(), isShow: true) as CentralNavigatorUIButton;
        _centralNavigationButton.Alive()?.HideInstant();
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => Refresh();

    protected override void OnDestroyed()
    {
        if (GlobalQuestManager.HasInstance())
        {
            Manager.QuestLineStateChanged -= UpdateState;
            Manager.QuestLineViewed -= UpdateState;
        }
        base.OnDestroyed();
    }
}

public sealed class CentralNavigatorUIButton : UIMainButton<CentralNavigatorButton>
{
    private UIQuestlineLayerSwitcher? _switcher;

    [AlwaysAlive]
    private UIQuestlineLayerSwitcher? Switcher => _switcher.Alive() ?? (_switcher = Owner.GetInChildren<UIQuestlineLayerSwitcher>(inactive: true));

    public void Refresh() => Switcher?.Refresh();

    protected override void OnButtonClickWhenReady()
    {
        if (Switcher is { } switcher)
            switcher.OnClick?.Invoke();
        else
            Log.Error(this, "(Switcher == null) bad prefab");
    }
}
