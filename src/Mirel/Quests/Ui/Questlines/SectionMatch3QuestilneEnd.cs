using Mirel.Economy;
using Mirel.Persistence;
using NewUISystem.Items;
using UI;
using UI.Setup.Match3;

namespace Mirel.Quests.Ui;

/// <summary>A main questline is complete. It pays once, as the window closes, and the reward flies to its counters.</summary>
public sealed class SectionMatch3QuestilneEnd : AbstractWindowWithReward<QuestlineEnd>
{
    [Authored] private QuestlinePicture _picture = null!;
    [Authored] private Text _description = null!;
    [Authored] private UIButtonHolder _buttonHolder = null!;
    [Authored] private SceneObject _rewards = null!;
    [Authored] private ItemRewardPrefabsCollection _rewardPrefabs = null!;

    private JConfigGlobalQuestLine? _questline;
    private Action? _endAction;

    public override void InitWith(QuestlineEnd? setup)
    {
        if (setup is not null)
        {
            (_questline, _endAction) = (setup.QuestLine, setup.EndAction);
            SetupRewards(setup.QuestLine.RewardList);
        }
        base.InitWith(setup);
    }

    public override void Close()
    {
        ApplyReward();
        base.Close();
    }

    public override void Destroy()
    {
        base.Destroy();
        Once.Tell(ref _endAction);
    }

    protected override void SetVariables()
    {
        if (_questline is not { } questline)
            return;
        _picture.Show(questline);
        SetHeaderText(Localization.String(questline.Title ?? ""));
        _description.Value = Localization.String(questline.Congratulation ?? "");
    }

    protected override void SetButtons() => _buttonHolder.GetOrInstantiate()?.InitWith(Close, Localization.String("mobile.buttons.collectreward"));

    private void SetupRewards(List<TokenReward> rewards)
    {
        foreach (var reward in rewards)
        {
            if (_rewardPrefabs.GetPrefabForItem(reward.Item ?? "")?.Copy(_rewards).Get<RewardImageItem>() is not { } view)
                continue;
            view.SetImageAndCount(reward, isNeedShowCount: true);
            view.Animate(null);
            RewardsList.Add(view);
        }
    }

    /// <summary>No save has the reward without the end, or the other way round.</summary>
    private void ApplyReward()
    {
        if (_questline is not { Self: { } name } questline || SaveFacade.UserInfo.IsHouseEnded(name))
            return;
        SaveFacade.Instance.KeepTogether(() =>
        {
            SaveFacade.UserInfo.EndHouse(name);
            PortfolioManager.Instance.AddItemsWithoutDrop(questline.RewardList, "Questline RewardList for " + name, ItemTypeEnum.GRIND);
        });
        Neighbours.Tracking.ReceivePrizes(questline.RewardList, PrizeSourceType.Quest_Line, name);
    }
}
