using UI;

namespace minievents;

/// <summary>Lets a tree or a teapot go from the step that the player has seen last to the present one, and hands out the gifts on the way.</summary>
public sealed class BeanTreeBehaviourComponent : AbstractMiniEventBehaviourComponent
{
    /// <summary>Gifts that fly out of no box show in a window.</summary>
    [Authored] private bool _needRewardWindow;

    private bool _isAnimating;

    /// <summary>There is something that the player has not seen.</summary>
    public bool NeedAnimate => View is not null && (Tree.ShowedProgress < Tree.Progress || Tree.HasPendingRewards);

    public bool HasPendingReward => View is not null && Tree.HasPendingRewards;

    /// <summary>What a tap does now: key of a text.</summary>
    public string InputHint => TreeView?.InputHint ?? "";

    private static UIBeanTreeController Tree => UIBeanTreeController.Instance;

    [AlwaysAlive]
    private AbstractProgressView? TreeView => View as AbstractProgressView;

    public override void AnimateToActualState()
    {
        if (!_isAnimating)
            AnimateNext();
    }

    /// <summary>A tap for each gift that is waiting. Ends when the tree stands still.</summary>
    public IEnumerator<Wait> GiveAllRewardsInSequence()
    {
        while (HasPendingReward)
        {
            AnimateToActualState();
            ProcessInputFromWindow();
            do
                yield return Wait.EndOfFrame;
            while (_isAnimating && View is not null);
        }
    }

    public override void Clear() => _isAnimating = false;

    protected override AbstractMiniEventView? TryGetView() => Tree.PrepareAndGetViewIfNeed(this, VisualScale);

    protected override void ReturnView() => Tree.ReturnView(this);

    /// <summary>A gift comes with the growth that leads to it: one that was interrupted begins with it again.</summary>
    protected override void ResetAnimationToShowedState()
    {
        _isAnimating = false;
        Tree.SyncShowedProgress();
        if (Tree.HasPendingRewards)
            Tree.ShowedProgress = Math.Clamp(Tree.NextMileStone - 1, 0, Tree.ShowedProgress);
        TreeView?.AnimateIdle(Tree.ShowedProgress);
    }

    private void AnimateNext()
    {
        _isAnimating = NeedAnimate;
        if (!_isAnimating)
            return;
        if (Tree.ShowedProgress == Tree.NextMileStone)
            TreeView?.AnimateReward(TakeReward);
        else
            TreeView?.AnimateProgress(Tree.ShowedProgress + 1, OnProgressAnimated);
    }

    private void OnProgressAnimated()
    {
        Tree.ShowedProgress++;
        AnimateNext();
    }

    /// <summary>The last gift ends the event, and with it the view.</summary>
    private void TakeReward(int mileStone)
    {
        Tree.GiveReward(mileStone, _needRewardWindow || Tree.IsTeapot);
        AnimateNext();
    }
}
