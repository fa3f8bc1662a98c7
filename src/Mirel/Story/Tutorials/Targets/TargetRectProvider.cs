using Mirel.Tutorial.Configs;

namespace Mirel.Tutorial;

/// <summary>Knows where the target of a tutorial is on the screen at this moment, and what a tap on it does.</summary>
public abstract class TargetRectProvider(RectSizeProvider sizeProvider, Vector2 centerOffset)
{
    /// <summary>It is there, but the player can't use it now.</summary>
    public virtual bool IsOutOfReach => false;

    /// <summary>The player has left the place where it is.</summary>
    public virtual bool IsElsewhere => false;

    protected RectSizeProvider SizeProvider { get; } = sizeProvider;

    protected Vector2 CenterOffset { get; } = centerOffset;

    /// <returns>As shares of the screen, from its lower left; null while the target can't be found.</returns>
    public abstract Rect? GetViewportRect();

    /// <summary>Brings the target into view and keeps it there, or lets the camera go.</summary>
    public abstract void FocusCamera(bool focus, Vector2 offset);

    /// <summary>As if the player had tapped the target itself.</summary>
    public abstract void OnHighlightedZoneClick();

    /// <returns>In units of the canvas, from its lower left; empty while the target can't be found.</returns>
    public Rect GetRectForCanvas(Canvas canvas) => GetViewportRect() is { } rect ? canvas.ViewportToCanvas(rect) : default;

    protected static Rect WorldToViewport(Camera camera, Rect world)
    {
        var (min, max) = (camera.WorldToViewport(new Vector3(world.Min, 0)), camera.WorldToViewport(new Vector3(world.Max, 0)));
        return Rect.FromCorners(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }
}

public static class TargetRectProviderFactory
{
    /// <returns>Null when the target is not told, which is logged.</returns>
    public static TargetRectProvider? Create(TokenTutorialHighlight token)
    {
        var size = token.GetSizeProvider();
        if (token.UiSetup.IsFilled())
            return new TargetFromUi(token.UiSetup, token.UiElementPath, size, token.TargetOffset);
        if (token.ObjectName.IsFilled())
            return new TargetFromObjectName(token.ObjectName, size, token.TargetOffset);
        if (token.TilePos is { } tile)
            return new TargetFromLocationTile(tile, size, token.TargetOffset);
        if (token.Tag.IsFilled())
            return new TargetFromLocationTag(token.Tag, size, token.TargetOffset);
        Log.Error(typeof(TargetRectProviderFactory), "Unknown target params combination", token);
        return null;
    }
}
