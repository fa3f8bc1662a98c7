using Mirel.Quests.Ui;

namespace Mirel.Quests;

/// <summary>What quests have to tell when the player is free.</summary>
public static class QuestNews
{
    /// <summary>Some wait for the player, who has not even seen them in the list.</summary>
    private static bool HasNewQuestlines =>
        GlobalQuestManager.Instance.QuestLines.Any(static questLine => questLine.IsNew && !SaveFacade.Quests.QuestLinesListed.Contains(questLine.Name));

    public static void Register()
    {
        foreach (var ended in GlobalQuestManager.Instance.QuestLines.Where(static questLine => SaveFacade.Quests.GetQuestLine(questLine.Name) is { IsEndUnseen: true }))
        {
            if (ended.IsExpired)
                ended.TellTimeIsUp();
            else if (ended.CurrentState == QuestLineStateEnum.Complete)
                ended.Celebrate();
        }
        if (HasNewQuestlines)
            UIAutoShowWindowsController.Instance.NeedToShowQuestlinesNavigation();
        GlobalQuestManager.Instance.QuestLineAvailable += static _ => UIAutoShowWindowsController.Instance.NeedToShowQuestlinesNavigation();
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.QuestlineReward, static () =>
        {
            // Nothing covers the scene of a daily quest.
            if (InterfaceController.Instance.UIQueue.IsIdle)
                GlobalQuestManager.Instance.ShowQuestlineRewardWindowIfNeed(endAction: null);
        });
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.StoryEnding, new StoryEnding().ShowNext);
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.DailyQuestline, GlobalQuestManager.CheckDailyQuestLine);
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.QuestlinesNavigation, static () =>
        {
            // What follows a story knows how it ends.
            if (GlobalQuestManager.Instance.IsAnyLastSceneElsewhere)
                UIAutoShowWindowsController.Instance.NeedToShowQuestlinesNavigation();
            else if (HasNewQuestlines)
                InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
        });
    }
}
