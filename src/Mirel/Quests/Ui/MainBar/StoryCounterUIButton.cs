using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>Beside the list of stories: how many of them the player has brought to their end.</summary>
public sealed class StoryCounterUIButton : UIMainButton<StoryCounter>
{
    [Authored] private QuestsCounter _counter;

    public static void Show(IReadOnlyCollection<GlobalQuestLine> stories)
    {
        if (InterfaceController.Instance.ShowUIButton(StoryCounter.Create(), isShow: true) is StoryCounterUIButton button)
            button._counter.UpdateCounter(stories.Count(static story => story.CurrentState == QuestLineStateEnum.Complete), stories.Count);
    }

    public static void Leave() => InterfaceController.Instance.ShowUIButton(StoryCounter.Create(), isShow: false);
}
