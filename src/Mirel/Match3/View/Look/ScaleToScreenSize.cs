namespace Match3;

/// <summary>Stretches its picture over the whole view, out of shape if need be: for darkness and glows, never for a painted background.</summary>
[Requires(typeof(SpriteRenderer))]
public sealed class ScaleToScreenSize : Component
{
    protected override void OnStart()
    {
        if (Get<SpriteRenderer>() is not { Sprite: { } sprite } picture || Camera.Main.Alive() is not { } camera)
            return;
        var size = picture.Size ?? sprite.Frame.Size;
        float height = 2 * camera.HalfHeight;
        Owner.LocalScale = new Vector3(height * Screen.Width / Screen.Height / size.X, height / size.Y, Owner.LocalScale.Z);
    }
}
