using Scripts.Scripting;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Questline;
using UI.Setup.Quests;

namespace Mirel.Quests.Ui;

/// <summary>Opens the windows that quests, questlines and scripts ask for.</summary>
public sealed class QuestWindows : IQuestWindows, IScriptWindows
{
    private bool _hasDayToTell;

    public void ShowQuest(string? rewarded, bool showReward, bool showNextQuest, Action? onClosed)
    {
        var manager = GlobalQuestManager.Instance;
        if (manager.GetActiveQuest() is { } active)
            Show(Quest.Create(active, onClosed, new QuestWindowParams(showNextQuest, showReward, rewarded)));
        else if (manager.FindQuestToReward(ObjectScene.CurrentLocation?.Name, next: null, rewarded) is { } last)
            Show(Quest.Create(last, onClosed, new QuestWindowParams(ShowReward: showReward, Rewarded: rewarded)));
        else
            onClosed?.Invoke();
    }

    public void ShowThanksForTest() => Show(UI.Setup.Info.ThanksForTestSetup.Create());

    public void ShowAutostart(GlobalQuestLine questLine) => Show(Autostart.Create(questLine, () => ShowFirstQuest(questLine)));

    public void ShowStart(GlobalQuestLine questLine) => Show(Start.Create(questLine, () => ShowFirstQuest(questLine)));

    /// <summary>The player has just taken the questline on, perhaps in another place: its first quest leads there, and not back to the list.</summary>
    public static void ShowFirstQuest(GlobalQuestLine questLine) => Loom.CallInNextFrame(() =>
    {
        InterfaceController.Instance.CloseWindow<Navigation>();
        Show(Quest.Create(questLine));
    });

    /// <summary>After the last scene, which it would give away. The save knows until then that it is owed.</summary>
    public void ShowFinish(GlobalQuestLine questLine)
    {
        SaveFacade.Quests.SetEndUnseen(questLine.Name, true);
        UIAutoShowWindowsController.Instance.TellWhenFree(Finish.Create(questLine.QuestLine), isDue: () => !GlobalQuestManager.IsLastSceneElsewhere(questLine));
    }

    /// <summary>After the last scene, too. A special one may still be waiting, and ends later.</summary>
    public void ShowAllSideQuestlinesCompleted() =>
        UIAutoShowWindowsController.Instance.TellWhenFree(
            AllSideQueslinesCompleted.Create(null),
            static () => !GlobalQuestManager.Instance.IsAnyOtherStoryLeft,
            static () => !GlobalQuestManager.Instance.IsAnyLastSceneElsewhere);

    public void ShowQuestlineEnd(JConfigGlobalQuestLine questLine, Action? onClosed) => Show(QuestlineEnd.Create(questLine, onClosed));

    public void ShowExpiredCanProlong(GlobalQuestLine questLine, Action<bool> onAnswer) => TellTimeIsUp(questLine, ExpiredCanProlong.Create(questLine, onAnswer));

    public void ShowExpiredForever(GlobalQuestLine questLine, Action onClosed) => TellTimeIsUp(questLine, ExpiredForever.Create(questLine, onClosed));

    /// <summary>Once, however many days have gone by until the player is free.</summary>
    public void ShowDailyQuestExpired()
    {
        if (_hasDayToTell)
            return;
        _hasDayToTell = true;
        UIAutoShowWindowsController.Instance.TellWhenFree(DailyQuestExpired.Create(), () =>
        {
            _hasDayToTell = false;
            return true;
        });
    }

    /// <summary>A cutscene that is missing takes the window with it.</summary>
    public void ShowDailyReward(JConfigQuest quest, Action onTold)
    {
        if (!quest.FinishWithCutScene.IsFilled())
            ShowReward();
        else if (ConfigManager.IsConfigExist(quest.FinishWithCutScene))
            UIQueueCutscene.AddCutscene(InterfaceController.Instance.UIQueue, ConfigManager.GetConfig<JConfigCutScene>(quest.FinishWithCutScene), ShowReward);
        else
            onTold();

        void ShowReward()
        {
            onTold();
            if (quest.RewardList.Count > 0)
                Show(RewardItemList.Create(quest.RewardList, static () => { }));
        }
    }

    /// <summary>Time runs out at any moment, also in the middle of a talk. Until it is told, the player may have found out in the list, and bought more.</summary>
    private static void TellTimeIsUp(GlobalQuestLine questLine, Kernova.UI.Setup.AbstractSetup window)
    {
        SaveFacade.Quests.SetEndUnseen(questLine.Name, true);
        UIAutoShowWindowsController.Instance.TellWhenFree(
            window,
            () => questLine.IsExpired && SaveFacade.Quests.GetQuestLine(questLine.Name) is { IsEndUnseen: true },
            UIAutoShowWindowsController.Instance.FindMomentForEnd());
    }

    private static void Show(Kernova.UI.Setup.AbstractSetup? setup) => InterfaceController.Instance.ShowWindow(setup);
}
