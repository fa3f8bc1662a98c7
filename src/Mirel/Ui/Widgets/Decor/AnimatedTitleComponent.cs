namespace Kernova.UI;

/// <summary>A title on a ribbon that opens and closes with its window.</summary>
public sealed class AnimatedTitleComponent : DecoratedTitleComponent
{
    /// <summary>Moves the title itself.</summary>
    [Authored] private StateAnimator _bendingAnimator;

    [Authored] private Skeleton _ribbon;

    public void PlayOpenAnimation() => Play("open", "Open");

    public void PlayCloseAnimation() => Play("close", "Close");

    /// <summary>At once: nobody should see the ribbon as it was before.</summary>
    private void Play(string animation, string state)
    {
        _ribbon.Play(animation, loop: false);
        _ribbon.Update(0);
        _bendingAnimator.Play(state);
    }
}
