using Mirel.Location;
using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>
/// After a quest of the main story, when nothing covers the place and nobody speaks, shows for a moment how far its chapter is.
/// The save knows which quests the player has not seen there.
/// </summary>
public sealed class UIMainLineProgressController : UnlockableMainUIPanelController<UIMainLineProgressController, MainLineProgressButton>
{
    /// <summary>In seconds.</summary>
    private const float CalmBefore = 0.8f, BeforeFilling = 0.6f, TimeToLook = 2.4f, LeaveTime = 0.25f;

    private MainLineProgressUIButton? _button;
    private bool _isWaiting;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    /// <summary>Where it has gone on; null while there is nothing new to tell.</summary>
    private static GlobalQuestLine? News =>
        Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine).Find(static story => SaveFacade.Quests.GetQuestLine(story.Name) is { UnseenQuests: > 0 });

    protected override void Init()
    {
        Manager.QuestCompleted += OnQuestCompleted;
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel)
    {
        if (!needShowPanel)
            Remove();
        else if (!_isWaiting && News is not null)
            StartRoutine(Tell());
    }

    protected override void OnDestroyed()
    {
        if (GlobalQuestManager.HasInstance())
            Manager.QuestCompleted -= OnQuestCompleted;
        base.OnDestroyed();
    }

    private static void SetUnseen(GlobalQuestLine story, Func<TokenCachedQuestLine, int> count)
    {
        var saved = SaveFacade.Quests.GetQuestLineToken(story.Name);
        saved.UnseenQuests = count(saved);
        SaveFacade.Quests.SaveQuestLine(story.Name, saved);
    }

    private void OnQuestCompleted(TokenQuest quest, ObjectQuest completed)
    {
        if (GlobalQuestManager.IsSkippingNow || Manager.FindQuestLine(completed.QuestLine.Self) is not { Type: QuestLineTypeEnum.MainQuestLine } story)
            return;
        SetUnseen(story, static saved => saved.UnseenQuests + 1);
        ChangePanelState(NeedToShowPanel);
    }

    private IEnumerator<Wait> Tell()
    {
        _isWaiting = true;
        do
            yield return Wait.RealSeconds(CalmBefore);
        while (LocationNeighbours.Bubbles.IsAnybodySpeaking);
        _isWaiting = false;
        if (!NeedToShowPanel || News is not { } story || SaveFacade.Quests.GetQuestLine(story.Name) is not { } saved
            || InterfaceController.Instance.ShowUIButton(MainLineProgressButton.Create(), isShow: true) is not MainLineProgressUIButton button)
            yield break;
        _button = button;
        int done = saved.GetCompletedQuestsCount;
        button.SetParams(done - saved.UnseenQuests, story.QuestLine.QuestsCount, story);
        yield return Wait.RealSeconds(BeforeFilling);
        if (!button.IsAlive())
            yield break;
        SetUnseen(story, saved => saved.GetCompletedQuestsCount - done);
        button.SetProgressAnimated(() => StartRoutine(Leave(button)), done);
    }

    private IEnumerator<Wait> Leave(MainLineProgressUIButton button)
    {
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
