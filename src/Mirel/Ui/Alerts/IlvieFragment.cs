/*
 * Times a figure to its window: on showing, the animator is triggered first and the graphic
 * enabled a frame later; on closing, the Hide trigger comes first and the graphic goes off when
 * the window hides.
 */
namespace Kernova.UI;

/// <summary>Ilvie, who comes and goes with a window, or somebody in her place.</summary>
public sealed class IlvieFragment : AbstractWindowFragment
{
    [Authored] private StateAnimator? _animator;
    [Authored] private Graphic? _visual;

    protected override void OnWindowShow()
    {
        _animator.Alive()?.SetTrigger("Show");
        Loom.CallInNextFrame(() => Show(true));
    }

    protected override void OnWindowHide() => Show(false);

    protected override void OnWindowStartCloseAnimation()
    {
        base.OnWindowStartCloseAnimation();
        _animator.Alive()?.SetTrigger("Hide");
    }

    private void Show(bool visible)
    {
        _visual.Alive()?.Enabled = visible;
    }
}
