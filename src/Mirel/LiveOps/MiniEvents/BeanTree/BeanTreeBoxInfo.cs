using NewUISystem.Items;
using UI;

namespace minievents;

/// <summary>Shows what lies in a gift that still hangs on the tree, as long as somebody wants to know.</summary>
public sealed class BeanTreeBoxInfo : Component
{
    private const float GrowTime = 0.3f;
    private const float TimeToLook = 2.5f;

    [Authored] private SceneObject _rewardsContainer;
    [Authored] private CreatorWithCenteredUIItemsList _rewards;

    private int _boxIndex;
    private bool _isAnimating;

    /// <param name="index">Of its gift.</param>
    public void Init(int index) => _boxIndex = index;

    public void Reset()
    {
        Hide();
        Owner.Active = UIBeanTreeController.Instance.Gifts.ElementAtOrDefault(_boxIndex) is { } gift && !UIBeanTreeController.Instance.IsTaken(gift);
    }

    public void Hide()
    {
        Tween.Cancel(_rewardsContainer);
        _isAnimating = false;
        _rewardsContainer.Active = false;
        Owner.Active = false;
    }

    /// <summary>Bound to the gift.</summary>
    public void OnShowButtonClick()
    {
        if (_isAnimating || UIBeanTreeController.Instance.Gifts.ElementAtOrDefault(_boxIndex) is not { } gift)
            return;
        _isAnimating = true;
        _rewards.Clear();
        _rewardsContainer.Active = true;
        _rewards.Create(UIBeanTreeController.Instance.GetRewards(gift));
        _rewardsContainer.LocalScale = Vector3.Zero;
        Tween.Scale(_rewardsContainer, 1, GrowTime).Ease(Ease.OutBack).InRealTime().Then(() =>
            Tween.Scale(_rewardsContainer, 0, GrowTime).Ease(Ease.InBack).After(TimeToLook).InRealTime().Then(OnShowAnimationComplete));
    }

    private void OnShowAnimationComplete()
    {
        _isAnimating = false;
        _rewardsContainer.Active = false;
    }
}
