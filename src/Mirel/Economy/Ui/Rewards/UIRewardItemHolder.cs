namespace NewUISystem.Items;

/// <summary>Holds the view of one reward.</summary>
public sealed class UIRewardItemHolder : UIPrefabHolder<RewardImageItem>
{
    [Authored] private bool _isShowCountWhenSingle = true;
    [Authored] private string _countPrefix = "";

    protected override void ApplyHolderProperties(RewardImageItem element)
    {
        (element.IsShowCountWhenSingle, element.CountPrefix) = (_isShowCountWhenSingle, _countPrefix);
        base.ApplyHolderProperties(element);
    }
}
