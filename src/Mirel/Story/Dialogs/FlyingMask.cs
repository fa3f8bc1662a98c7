using UI.Drop;

namespace Mirel.Story;

/// <summary>A mask that shows itself, is caught and flies away.</summary>
public sealed class FlyingMask : Component
{
    private const string RES_PATH = "GUI/Masks/";
    private const string RES_FX_POSTFIX = "_fx";
    private const string ANIM_MASK_APPEAR = "mask_appearing";
    private const string ANIM_MASK_CAPTURE = "mask_captured";
    private const float Bend = 50;

    [Authored] private StateAnimator _maskAnimator;
    [Authored] private Image _maskRenderer;
    [Authored] private Image _maskFxRenderer;
    [Authored] private Particles _particleSystem;
    [Authored] private float _flyAwaySeconds = 1;

    public void Appear(string mask)
    {
        SetPicture(_maskRenderer, RES_PATH + mask);
        SetPicture(_maskFxRenderer, RES_PATH + mask + RES_FX_POSTFIX);
        _maskAnimator.SetTrigger(ANIM_MASK_APPEAR);
    }

    public void Capture() => _maskAnimator.SetTrigger(ANIM_MASK_CAPTURE);

    public void FlyAway(Vector2 destination)
    {
        var start = new Vector2(Owner.Position.X, Owner.Position.Y);
        float scale = Owner.LocalScale.X;
        _maskAnimator.Enabled = false;
        FlyingItem.Create(
            new FlyingItemConfig
            {
                FlyingObject = Owner,
                FlyTimeSeconds = _flyAwaySeconds,
                ScaleAnimationUsed = true,
                ScaleCurve = new Curve(new(0, scale), new(1, scale * 0.2f)),
                MovingSpeedCurve = Curve.EaseInOut,
                WayPoints = [start, start + new Vector2(Bend, 0), destination],
                KeepAlive = true,
                DoNotPutOnCanvas = true,
            },
            OnArrived);
    }

    private static void SetPicture(Image image, string path)
    {
        image.Sprite = Assets.Get<Sprite>(path);
        image.Enabled = image.Sprite is not null;
    }

    /// <summary>What it has lost on its way may burn out.</summary>
    private void OnArrived()
    {
        (_maskRenderer.Enabled, _maskFxRenderer.Enabled) = (false, false);
        _particleSystem.Emits = false;
    }
}
