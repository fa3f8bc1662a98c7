namespace Kernova.UI;

/// <summary>A title whose ribbon unrolls and rolls up.</summary>
public sealed class AnimatedTitleComponent : DecoratedTitleComponent
{
    [Authored] private StateAnimator? _bendingAnimator;
    [Authored] private Skeleton? _ribbon;

    public void PlayOpenAnimation() => Play("open", "Open");

    public void PlayCloseAnimation() => Play("close", "Close");

    /// <summary>A title that is just being shown can't play before the end of the frame.</summary>
    private void Play(string animation, string trigger) => Loom.CallInNextFrame(() =>
    {
        _ribbon.Alive()?.Play(animation, loop: false);
        _bendingAnimator.Alive()?.SetTrigger(trigger);
    });
}
