using Mirel.Economy;
using NewUISystem.Items;

namespace Mirel.Quests.Ui;

/// <summary>What a questline gives, in a row: as large icons, of which a single one can have a place of its own, or as small ones.</summary>
public sealed class QuestReward : Component
{
    [Authored] private List<UIRewardItemHolder> _rewardHolders = [];
    [Authored] private UIRewardItemHolder? _singleRewardHolder;

    /// <summary>Count where there are no holders. The first one is the template of the others and stays hidden.</summary>
    [Authored] private List<MicroRewardItem> _rewardItems = [];

    public void SetRewards(List<TokenReward> rewards)
    {
        if (_rewardHolders.Count > 0)
            FillHolders(rewards);
        else
            FillRow(rewards);
        Owner.Active = rewards.Count > 0;
    }

    /// <summary>More than there are places don't show.</summary>
    private void FillHolders(List<TokenReward> rewards)
    {
        bool isSingle = rewards.Count == 1 && _singleRewardHolder.IsAlive();
        for (int i = 0; i < _rewardHolders.Count; i++)
            Fill(_rewardHolders[i], isSingle ? null : rewards.ElementAtOrDefault(i));
        if (_singleRewardHolder.Alive() is { } single)
            Fill(single, isSingle ? rewards[0] : null);
    }

    private void FillRow(List<TokenReward> rewards)
    {
        foreach (var item in _rewardItems)
        {
            item.Clean();
            item.Owner.Active = false;
        }
        for (int i = 1; i <= rewards.Count; i++)
        {
            if (i == _rewardItems.Count)
                _rewardItems.Add(_rewardItems[0].Copy(_rewardItems[0].Owner.Parent));
            var item = _rewardItems[i];
            item.Owner.Name = "RewardItem_" + i;
            item.Init(rewards[i - 1]);
            item.Owner.Active = true;
        }
    }

    private static void Fill(UIRewardItemHolder holder, TokenReward? reward)
    {
        if (reward is not null)
            holder.GetOrInstantiate()?.SetImageAndCount(reward, isNeedShowCount: true);
        holder.Show(reward is not null, onlyElement: false);
    }
}
