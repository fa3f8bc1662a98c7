namespace Mirel.Quests.Ui;

/// <summary>The box that comes out of a reward card: still at first, then it opens.</summary>
public sealed class QuestLineGiftBoxItem : Component
{
    private const string Opening = "animation2";

    [Authored] private Image _staticView;
    [Authored] private Skeleton _animatedView;

    /// <summary>The box is open and gone.</summary>
    public event Action? OnAnimationEnded;

    public void SetAnimatedView(bool isAnimated)
    {
        _animatedView.Owner.Active = isAnimated;
        _staticView.Owner.Active = !isAnimated;
    }

    public void AnimateOpening()
    {
        SetAnimatedView(true);
        Loom.CallInNextFrame(() =>
        {
            if (_animatedView.IsAlive())
                _animatedView.Play(Opening, loop: false);
        });
        if (OnAnimationEnded is not null)
            _animatedView.Completed += (_, _) => OnAnimationEnded?.Invoke();
    }

    protected override void OnCreated() => SetAnimatedView(false);
}
