namespace Mirel.Content;

/// <summary>A picture on loan: it stays in memory until everybody has given his handle back.</summary>
public interface IDisposableSprite : IDisposable
{
    /// <summary>The image's object keeps the handle from now on.</summary>
    void SetTo(Image? image);

    /// <inheritdoc cref="SetTo(Image)"/>
    void SetTo(SpriteRenderer? spriteRenderer);

    void SetToHighlighted(Button? button);

    void SetToPressed(Button? button);

    void SetToDisabled(Button? button);

    /// <summary>In units of the world.</summary>
    Vector2 Size { get; }
}

/// <summary>A picture of the game's own sheets. Nobody needs to count who shows it.</summary>
public sealed class DisposableUntrackedSprite(Sprite sprite) : IDisposableSprite
{
    public Vector2 Size => sprite.Size / sprite.PixelsPerUnit;

    public void SetTo(Image? image) => image!.Sprite = sprite;

    public void SetTo(SpriteRenderer? spriteRenderer) => spriteRenderer!.Sprite = sprite;

    public void SetToHighlighted(Button? button) => button!.Hovered = button.Hovered.With(sprite);

    public void SetToPressed(Button? button) => button!.Pressed = button.Pressed.With(sprite);

    public void SetToDisabled(Button? button) => button!.Disabled = button.Disabled.With(sprite);

    public void Dispose() { }

    public override string ToString() => sprite.Name;
}

internal static class ControlLooks
{
    /// <summary>The same look with another picture.</summary>
    public static ControlLook With(this ControlLook? look, Sprite sprite) => new() { Sprite = sprite, Color = look?.Color };
}
