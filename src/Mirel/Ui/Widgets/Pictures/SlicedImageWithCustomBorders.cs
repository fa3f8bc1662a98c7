namespace UI.Custom;

/// <summary>A picture whose borders run between two rectangles, whatever width they have in the picture.</summary>
public sealed class SlicedImageWithCustomBorders : Image
{
    /// <summary>From the lower left corner of the object, in its units.</summary>
    [Authored] private Rect _outerRect;

    /// <inheritdoc cref="_outerRect"/>
    [Authored] private Rect _innerRect;

    public void SetOuterRect(Rect rect) => Set(ref _outerRect, rect);

    public void SetInnerRect(Rect rect) => Set(ref _innerRect, rect);

    protected override void Build(Mesh mesh)
    {
        var sprite = ActiveSprite ?? Sprite.White;
        var (size, border, corner) = (sprite.Size, sprite.Border, Owner.Area!.Rect.Min);
        ReadOnlySpan<Vector2> from = [Vector2.Zero, new(border.Left, border.Bottom), size - new Vector2(border.Right, border.Top), size];
        ReadOnlySpan<Vector2> to = [corner + _outerRect.Min, corner + _innerRect.Min, corner + _innerRect.Max, corner + _outerRect.Max];
        for (int x = 0; x < 3; x++)
        {
            for (int y = 0; y < 3; y++)
            {
                mesh.Add(sprite, Rect.FromCorners(new(from[x].X, from[y].Y), new(from[x + 1].X, from[y + 1].Y)),
                    Rect.FromCorners(new(to[x].X, to[y].Y), new(to[x + 1].X, to[y + 1].Y)), Tint.White);
            }
        }
    }

    private void Set(ref Rect field, Rect rect)
    {
        if (field == rect)
            return;
        field = rect;
        MarkChanged();
    }
}
