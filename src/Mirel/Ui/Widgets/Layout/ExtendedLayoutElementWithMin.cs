namespace UI.Custom;

/// <summary>Is at least as wide as the picture on its object would be at its height, or as high as at its width: whichever is set.</summary>
[Requires(typeof(Image))]
public sealed class ExtendedLayoutElementWithMin : LayoutElement
{
    private Vector2 _lastSize;
    private Sprite? _lastSprite;

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        var size = Owner.Area!.Size;
        if (Get<Image>()?.ActiveSprite is not { } sprite || (size == _lastSize && sprite == _lastSprite))
            return;
        (_lastSize, _lastSprite) = (size, sprite);
        if (MinWidth > -1)
            MinWidth = sprite.Size.X * size.Y / sprite.Size.Y;
        else if (MinHeight > -1)
            MinHeight = sprite.Size.Y * size.X / sprite.Size.X;
    }
}
