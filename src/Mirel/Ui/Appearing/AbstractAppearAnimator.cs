namespace Kernova.UI;

/// <summary>An icon that comes in by itself.</summary>
public interface IAppearingItem : IMortal
{
    SceneObject Owner { get; }

    /// <summary>Plays its own appearance and tells when it is there.</summary>
    void Animate(Action? callBack);
}

/// <summary>Brings a row of icons on screen, one after another, and tells when all are there. An icon that is gone by then counts as well.</summary>
public abstract class AbstractAppearAnimator : Component
{
    private IReadOnlyList<IAppearingItem>? _rewardItems;
    private int _readyResourcesCount;
    private Action? _callBack;

    protected IReadOnlyList<IAppearingItem> RewardItems => _rewardItems ?? [];

    public virtual void Init(IReadOnlyList<IAppearingItem>? rewardItems) => (_rewardItems, _readyResourcesCount) = (rewardItems, 0);

    public virtual void Animate(Action? finishAction)
    {
        _callBack = finishAction;
        if (RewardItems.Count == 0)
            Log.Error(this, "Rewards to animate is " + (_rewardItems is null ? "null" : "empty"));
        if (_readyResourcesCount >= RewardItems.Count)
            CompleteAnimation();
        else if (InterfaceNeighbours.Debug.AreAnimationsSkipped)
            ShowAtOnce();
        else
            ShowOneByOne();
    }

    /// <summary>As if all icons were there.</summary>
    public void CompleteAnimation() => _callBack?.Invoke();

    /// <summary>Forgets the icons; what is still on its way is no longer told.</summary>
    public virtual void Clear() => _rewardItems = null;

    protected abstract void ShowOneByOne();

    /// <summary>The icon has appeared.</summary>
    protected virtual void OnItemAppeared(IAppearingItem item) => OnResourceReady();

    protected void OnResourceReady()
    {
        if (++_readyResourcesCount == RewardItems.Count)
            OnAllReady();
    }

    protected virtual void OnAllReady() => CompleteAnimation();

    protected void ShowItself(IAppearingItem item)
    {
        if (item.IsAlive())
            item.Animate(() => OnItemAppeared(item));
        else
            OnItemAppeared(item);
    }

    private void ShowAtOnce()
    {
        foreach (var item in RewardItems.ToArray())
            ShowItself(item);
    }
}
