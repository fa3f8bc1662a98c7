using Mirel.Economy;
using NewUISystem.Items;

namespace Mirel.Quests.Ui;

/// <summary>What a questline gives, in a row. A single reward can have a place of its own.</summary>
public sealed class QuestReward : Component
{
    [Authored] private List<UIRewardItemHolder> _rewardHolders = [];
    [Authored] private UIRewardItemHolder? _singleRewardHolder;

    /// <summary>More than there are places don't show.</summary>
    public void SetRewards(List<TokenReward> rewards)
    {
        bool isSingle = rewards.Count == 1 && _singleRewardHolder.IsAlive();
        for (int i = 0; i < _rewardHolders.Count; i++)
            Fill(_rewardHolders[i], isSingle ? null : rewards.ElementAtOrDefault(i));
        if (_singleRewardHolder.Alive() is { } single)
            Fill(single, isSingle ? rewards[0] : null);
        Owner.Active = rewards.Count > 0;
    }

    private static void Fill(UIRewardItemHolder holder, TokenReward? reward)
    {
        if (reward is not null)
            holder.GetOrInstantiate()?.SetImageAndCount(reward, isNeedShowCount: true);
        holder.Show(reward is not null, onlyElement: false);
    }
}
