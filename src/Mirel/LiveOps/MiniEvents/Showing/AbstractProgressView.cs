namespace minievents;

/// <summary>The view of an event with steps and gifts.</summary>
public abstract class AbstractProgressView : AbstractMiniEventView
{
    private Action? _progressAnimated;
    private Action<int>? _rewardAnimated;

    /// <summary>Taken before anybody waited for it.</summary>
    private int? _takenPrize;

    /// <summary>For developers: where <see cref="SetDebugProgress"/> moves it.</summary>
    public int DebugProgress { get; set; }

    /// <summary>Key of the text that tells what a tap does.</summary>
    public virtual string InputHint => "minievents.tap.take";

    /// <summary>Stands at a step.</summary>
    public abstract void AnimateIdle(int progress);

    /// <summary>Moves on by one step.</summary>
    public void AnimateProgress(int newProgress, Action callback)
    {
        _progressAnimated = callback;
        AnimateProgressStep(newProgress);
    }

    /// <summary>Shows the gift of the step that it has reached.</summary>
    /// <param name="callback">With the gift's milestone, once it is taken.</param>
    public void AnimateReward(Action<int> callback)
    {
        _rewardAnimated = callback;
        if (_takenPrize is { } milestone)
            OnPrizeAnimationComplete(milestone);
        else
            TryGiveNextPrize();
    }

    /// <summary>Shows <see cref="DebugProgress"/>, whatever the player has reached.</summary>
    public abstract void SetDebugProgress();

    public override void Clear() => (_progressAnimated, _rewardAnimated, _takenPrize) = (null, null, null);

    protected abstract void AnimateProgressStep(int newProgress);

    protected virtual void TryGiveNextPrize() { }

    protected void OnProgressStepAnimated() => Once.Tell(ref _progressAnimated);

    protected void OnPrizeAnimationComplete(int milestone)
    {
        var callback = _rewardAnimated;
        (_rewardAnimated, _takenPrize) = (null, callback is null ? milestone : null);
        callback?.Invoke(milestone);
    }
}
