using NewUISystem.Items;
using UI.Setup;

namespace UI;

/// <summary>
/// A window with rewards that the player has already: closing it first lets them fly to their counters, while the window
/// stands still. A scene that loads closes it at once.
/// </summary>
public abstract class AbstractWindowWithReward<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    private const float RewardCollectInterval = 0.1f;
    private const float AccrualAnimDelay = 0.5f;

    /// <summary>Seconds after which it closes, whatever is still in the air.</summary>
    private const float MostCollectTime = 3;

    private int _collectedRewards;

    /// <summary>What lands late must not count for the next time the window is open.</summary>
    private int _collection;

    /// <summary>The rewards are on their way, and the window leaves after them.</summary>
    protected bool IsCollecting { get; private set; }

    /// <summary>What it shows.</summary>
    protected List<RewardImageItem> RewardsList { get; } = [];

    /// <summary>The way to the end begins with the collecting, not with the shrinking.</summary>
    public override void CloseWindowAnimated() => Close();

    public override void Close()
    {
        if (InterfaceNeighbours.Course.IsSceneLoading || !Owner.ActiveInTree || (RewardsList.Count == 0 && !IsCollecting))
            CloseAtOnce();
        else if (!IsCollecting)
            CollectRewards();
    }

    private void CloseAtOnce()
    {
        _collection++;
        IsCollecting = false;
        RewardsList.Clear();
        base.Close();
    }

    private void CollectRewards()
    {
        (IsCollecting, _collectedRewards) = (true, 0);
        int collection = ++_collection;
        UpdateWaitingVisual(true);
        foreach (var group in Owner.GetAllInChildren<LayoutGroup>())
            group.Enabled = false;
        Loom.DelayCall(() => AllRewardsCollected(collection), MostCollectTime);
        RewardImageItem[] rewards = [.. RewardsList];
        for (int i = 0; i < rewards.Length; i++)
            rewards[i].CollectAnimated(() => OnRewardCollected(collection), i * RewardCollectInterval);
    }

    private void OnRewardCollected(int collection)
    {
        if (collection == _collection && ++_collectedRewards == RewardsList.Count)
            AllRewardsCollected(collection);
    }

    private void AllRewardsCollected(int collection)
    {
        if (collection != _collection || RewardsList.Count == 0)
            return;
        RewardsList.Clear();
        Loom.DelayCall(() => Shrink(collection), AccrualAnimDelay);
    }

    private void Shrink(int collection)
    {
        if (IsDestroyed || collection != _collection)
            return;
        IsCollecting = false;
        if (Owner.ActiveInTree)
            base.CloseWindowAnimated();
        else
            CloseAtOnce();
    }
}
