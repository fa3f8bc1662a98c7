namespace Kernova.UI;

/// <summary>Between a canvas's own units, the world and shares of the screen.</summary>
public static class CanvasExtensions
{
    public static Vector2 ViewportToCanvas(this Canvas canvas, Vector2 point) => point * canvas.Owner.Area!.Size;

    public static Rect ViewportToCanvas(this Canvas canvas, Rect rect)
    {
        var size = canvas.Owner.Area!.Size;
        return new Rect(rect.X * size.X, rect.Y * size.Y, rect.Width * size.X, rect.Height * size.Y);
    }

    /// <summary>The smallest rectangle around the child.</summary>
    public static Rect CanvasToWorld(this Canvas _, Area child) => child.WorldRect;

    /// <summary>For canvases without a camera, which begin at the lower left of the screen.</summary>
    public static Rect CanvasToViewport(this Canvas canvas, Area child)
    {
        var size = canvas.Owner.Area!.Size * new Vector2(canvas.Owner.LocalScale.X, canvas.Owner.LocalScale.Y);
        var rect = child.WorldRect;
        return new Rect(rect.X / size.X, rect.Y / size.Y, rect.Width / size.X, rect.Height / size.Y);
    }
}

/// <summary>Materials that many elements share.</summary>
public static class ShadersCollection
{
    /// <summary>For what can't be used now.</summary>
    public static Material GrayscaleMaterial { get; } = new("Grayscale");
}
