namespace NewUISystem.Items;

/// <summary>Makes the views of a list of rewards.</summary>
public abstract class AbstractRewardItemsCreator : Component
{
    public abstract List<RewardImageItem> Create(List<TokenReward> rewards);
}

/// <summary>Lays them out in centred lines, each by the template that belongs to its item.</summary>
public sealed class CreatorWithCenteredUIItemsList : AbstractRewardItemsCreator
{
    [Authored] private ItemRewardPrefabsCollection _prefabs;
    [Authored] private CenteredUIItemsList _itemsList;

    private readonly List<RewardImageItem> _rewardItems = [];

    public override List<RewardImageItem> Create(List<TokenReward> rewards)
    {
        int first = _rewardItems.Count;
        foreach (var reward in rewards)
        {
            var view = _prefabs.GetPrefabForItem(reward.Item ?? "")?.Copy().GetInChildren<RewardImageItem>(inactive: true);
            _rewardItems.Add(view ?? throw new InvalidOperationException($"There is no view for {reward}"));
        }
        var made = _rewardItems[first..];
        _itemsList.SetElements([.. made.Select(static view => view.Owner.Area)]);
        for (int i = 0; i < made.Count; i++)
            made[i].SetImageAndCount(rewards[i], isNeedShowCount: true);
        _itemsList.UpdateLinesSizes();
        return made;
    }

    /// <summary>They are on their way to the player, and care for themselves.</summary>
    public void Release()
    {
        _rewardItems.Clear();
        _itemsList.Clear();
    }

    public void Clear()
    {
        foreach (var view in _rewardItems)
        {
            if (view.IsAlive())
                view.Owner.Destroy();
        }
        _rewardItems.Clear();
        _itemsList.Clear();
    }
}
