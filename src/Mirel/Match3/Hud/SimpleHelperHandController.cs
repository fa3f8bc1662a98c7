namespace Match3.Hud;

/// <summary>A hand that taps for ever, as soon as it is there.</summary>
public sealed class SimpleHelperHandController : Component
{
    [Authored] private SceneObject _spriteHandTransform;
    [Authored] private ClipPlayer _animationController;
    [Authored] private Clip _clickAnimation;

    public void ShowClickAnimation()
    {
        Owner.Active = _spriteHandTransform.Active = true;
        Loom.CallInNextFrame(() => _animationController.Alive()?.Play(_clickAnimation, ClipWrap.Loop));
    }

    public void Hide() => _spriteHandTransform.Active = false;

    protected override void OnStart() => ShowClickAnimation();
}
