using UI.Setup;

namespace Mirel.Quests.Ui;

/// <summary>The common page of all windows about one questline.</summary>
public abstract class QuestlineSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    [Authored] private QuestlinePicture _picture;
    [Authored] private Text _subTitle;
    [Authored] private Text _description;
    [Authored] private Text _rewardTitle;
    [Authored] private QuestReward _rewardController;
    [Authored] private UIQuestsCounterHolder _questsCounter;
    [Authored] private UIButtonHolder _mainButtonHolder;

    protected static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    /// <summary>All quests count as completed, also when the story was brought to its end by other means.</summary>
    protected virtual bool IsToldToTheEnd => false;

    /// <param name="rewardTitle">Key of the text over the rewards.</param>
    protected void ShowQuestline(JConfigGlobalQuestLine questLine, string description, string rewardTitle, List<TokenReward> rewards)
    {
        _picture.Show(questLine);
        SetHeaderText(Localization.String(questLine.Title ?? ""));
        _description.Value = description;
        _rewardTitle.Value = rewards.Count > 0 ? Localization.String(rewardTitle) : "";
        ShowRewards(rewards);
        _questsCounter.Show(questLine.QuestsCount > 0, onlyElement: false);
        if (questLine.QuestsCount == 0 || _questsCounter.GetOrInstantiate() is not { } counter)
            return;
        if (IsToldToTheEnd)
            counter.UpdateCounter(questLine.QuestsCount, questLine.QuestsCount);
        else
            counter.UpdateCounter(questLine);
    }

    protected virtual void ShowRewards(List<TokenReward> rewards) => _rewardController.SetRewards(rewards);

    protected void SetSubTitle(string text) => _subTitle.Value = text;

    protected void SetRewardTitle(string text) => _rewardTitle.Value = text;

    /// <param name="action">Null for no button.</param>
    protected void SetMainButton(string caption, Action? action)
    {
        _mainButtonHolder.SetActive(action is not null);
        if (action is not null)
            _mainButtonHolder.GetOrInstantiate()?.InitWith(action, caption);
    }
}
