using Kernova.UI;
using UI.Setup.Message;
using UI.Setup.Quests;

namespace Mirel.Quests.Ui;

/// <summary>Opens the windows that quests and questlines ask for.</summary>
public sealed class QuestWindows : IQuestWindows
{
    /// <summary>The quest that the player has in this place; without one, the last that was completed.</summary>
    public void ShowQuest(bool showReward, bool showNextQuest, Action? onClosed)
    {
        var manager = GlobalQuestManager.Instance;
        if (manager.GetActiveQuest() is { } active)
            Show(Quest.Create(active, onClosed, new QuestWindowParams(showNextQuest, showReward)));
        else if (manager.LastFinishedQuest is { } last)
            Show(Quest.Create(last, onClosed, new QuestWindowParams(ShowReward: showReward)));
        else
            onClosed?.Invoke();
    }

    public void ShowDailyReward(JConfigQuest quest) => Show(RewardItemList.Create(quest.RewardList, static () => { }));

    private static void Show(Kernova.UI.Setup.AbstractSetup? setup) => InterfaceController.Instance.ShowWindow(setup);
}
