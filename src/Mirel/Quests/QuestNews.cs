using Kernova.UI;
using Mirel.Quests.Ui;
using Scripts.Scripting;

namespace Mirel.Quests;

/// <summary>What quests have to tell when the player is free.</summary>
public static class QuestNews
{
    public static void Register()
    {
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.DailyQuestline, static () =>
        {
            GlobalQuestManager.CheckDailyQuestLine();
            GlobalQuestManager.Instance.ShowQuestlineRewardWindowIfNeed(endAction: null);
            return InterfaceController.Instance.HasActiveWindows;
        });
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.QuestlinesNavigation, static () =>
        {
            InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
            return true;
        });
    }
}
