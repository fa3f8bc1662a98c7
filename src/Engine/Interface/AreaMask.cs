namespace Engine;

/// <summary>Shows what lies below it only inside its rectangle; outside of it nothing is touched either.</summary>
[Requires(typeof(Area))]
public sealed class AreaMask : Mask, ITouchFilter
{
    /// <summary>Moves the sides inwards, "left bottom right top"; negative numbers leave room for glows.</summary>
    [Authored]
    public Border Padding { get; set; }

    protected internal override Rect Window
    {
        get
        {
            var rect = Owner.Area!.Rect;
            return new Rect(rect.X + Padding.Left, rect.Y + Padding.Bottom, rect.Width - Padding.Left - Padding.Right, rect.Height - Padding.Bottom - Padding.Top);
        }
    }

    public bool LetsTouch(Vector2 point, Camera? camera) => Raycaster.ToLocal(Owner, point, camera) is { } local && Window.Contains(local);
}
