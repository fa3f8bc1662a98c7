using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>After a quest of the main story, and when nothing covers the place, shows for a moment how far its chapter is.</summary>
public sealed class UIMainLineProgressController : UnlockableMainUIPanelController<UIMainLineProgressController, MainLineProgressButton>
{
    /// <summary>In seconds.</summary>
    private const float CalmBefore = 0.8f, BeforeFilling = 0.6f, TimeToLook = 2.4f, LeaveTime = 0.25f;

    /// <summary>Where it has gone on; null while there is nothing new to tell.</summary>
    private GlobalQuestLine? _story;

    /// <summary>Completed quests that the player has seen there.</summary>
    private int _seen;

    private MainLineProgressUIButton? _button;
    private bool _isWaiting;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    protected override void Init()
    {
        Manager.QuestCompleted += OnQuestCompleted;
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel)
    {
        if (!needShowPanel)
            Remove();
        else if (_story is not null && !_isWaiting)
            StartRoutine(Tell());
    }

    protected override void OnDestroyed()
    {
        if (GlobalQuestManager.HasInstance())
            Manager.QuestCompleted -= OnQuestCompleted;
        base.OnDestroyed();
    }

    private static int CountDone(GlobalQuestLine story) => SaveFacade.Quests.GetQuestLine(story.Name)?.GetCompletedQuestsCount ?? 0;

    private void OnQuestCompleted(TokenQuest quest, ObjectQuest completed)
    {
        if (GlobalQuestManager.IsSkippingNow || Manager.FindQuestLine(completed.QuestLine.Self) is not { Type: QuestLineTypeEnum.MainQuestLine } story)
            return;
        if (_story != story)
            _seen = CountDone(story) - 1;
        _story = story;
        ChangePanelState(NeedToShowPanel);
    }

    private IEnumerator<Wait> Tell()
    {
        _isWaiting = true;
        yield return Wait.RealSeconds(CalmBefore);
        _isWaiting = false;
        if (!NeedToShowPanel || _story is not { } story
            || InterfaceController.Instance.ShowUIButton(MainLineProgressButton.Create(), isShow: true) is not MainLineProgressUIButton button)
            yield break;
        _button = button;
        button.SetParams(_seen, story.QuestLine.QuestsCount, story);
        yield return Wait.RealSeconds(BeforeFilling);
        if (button.IsAlive())
            button.SetProgressAnimated(() => StartRoutine(Leave(button)), CountDone(story));
    }

    private IEnumerator<Wait> Leave(MainLineProgressUIButton button)
    {
        _story = null;
        yield return Wait.RealSeconds(TimeToLook);
        if (!button.IsAlive())
            yield break;
        yield return Tween.Scale(button.Owner, 0, LeaveTime).Ease(Ease.InQuad).InRealTime();
        Remove();
    }

    private void Remove()
    {
        if (_button.IsAlive())
            InterfaceController.Instance.ShowUIButton(MainLineProgressButton.Create(), isShow: false);
        _button = null;
    }
}
