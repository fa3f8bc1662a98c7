using NewUISystem.Items;

namespace Mirel.Quests.Ui;

/// <summary>What a questline gives, in a row: in places made for it, where a single reward can have one of its own, or as small icons.</summary>
public sealed class QuestReward : Component
{
    [Authored] private List<UIRewardItemHolder> _rewardHolders = [];
    [Authored] private UIRewardItemHolder? _singleRewardHolder;

    /// <summary>The first one stays hidden, and is copied for as many as are needed.</summary>
    [Authored] private List<MicroRewardItem> _rewardItems = [];

    /// <summary>More than there are places don't show.</summary>
    public void SetRewards(List<TokenReward> rewards)
    {
        if (_rewardHolders.Count > 0)
            FillHolders(rewards);
        else if (_rewardItems.Count > 0)
            FillRow(rewards);
        Owner.Active = rewards.Count > 0;
    }

    private static void Fill(UIRewardItemHolder holder, TokenReward? reward)
    {
        if (reward is not null)
            holder.GetOrInstantiate()?.SetImageAndCount(reward, isNeedShowCount: true);
        holder.Show(reward is not null, onlyElement: false);
    }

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
            _rewardItems[i].Owner.Name = "RewardItem_" + i;
            _rewardItems[i].Init(rewards[i - 1]);
            _rewardItems[i].Owner.Active = true;
        }
    }
}
