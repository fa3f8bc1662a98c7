using Kernova.UI;
using Mirel.Persistence;
using Mirel.Quests.Ui;
using Scripts.Scripting;

namespace Mirel.Quests;

/// <summary>What quests have to tell when the player is free.</summary>
public static class QuestNews
{
    /// <summary>Seconds in which the last deed of a quest can be seen before its window comes.</summary>
    private const float TimeToLook = 1.2f;

    private static readonly QuestWindows Windows = new();

    public static void Register()
    {
        (QuestNeighbours.Windows, ScriptingNeighbours.Windows, Neighbours.Questlines) = (Windows, Windows, UIQuestlineController.Instance);
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.DailyQuestline, Tell);
        GlobalQuestManager.Instance.QuestCompleted += static (_, _) => Loom.DelayCall(UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows, TimeToLook);
    }

    private static bool Tell()
    {
        if (HasUnseenReward())
            Windows.ShowQuest(showReward: true, showNextQuest: true, onClosed: null);
        if (InterfaceController.Instance.HasActiveWindows)
            return true;
        GlobalQuestManager.CheckDailyQuestLine();
        GlobalQuestManager.Instance.ShowQuestlineRewardWindowIfNeed(endAction: null);
        return InterfaceController.Instance.HasActiveWindows;
    }

    /// <summary>Daily quests have a window of their own for it.</summary>
    private static bool HasUnseenReward() =>
        GlobalQuestManager.Instance.LastFinishedQuest is { QuestLine: { LineType: not QuestLineTypeEnum.DailyQuestLine, Self: { } questLine } } last
        && SaveFacade.Quests.GetQuest(questLine, last.Name) is { IsRewardShown: false };
}
