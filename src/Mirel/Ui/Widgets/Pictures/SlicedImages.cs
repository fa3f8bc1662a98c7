namespace UI.Custom;

/// <summary>A picture whose borders can be made narrower or wider than the picture says.</summary>
public sealed class SlicedImageWithCustomPPI : Image
{
    /// <summary>0 for the picture's own.</summary>
    [Authored] private float _customPixelsPerUnit;

    public override float PixelsPerUnit => _customPixelsPerUnit != 0 ? _customPixelsPerUnit : base.PixelsPerUnit;

    /// <summary>Greater values make the borders smaller.</summary>
    public void SetPixelsPerUnit(float pixelsPerUnit)
    {
        _customPixelsPerUnit = pixelsPerUnit;
        MarkChanged();
    }
}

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

/// <summary>
/// Four layout elements around a hole, and a frame with round corners over them: it lights up one thing and darkens the
/// rest of the screen.
/// </summary>
public sealed class CustomUiSlice : Component
{
    [Authored] private LayoutElement? _leftElement;
    [Authored] private LayoutElement? _topElement;
    [Authored] private LayoutElement? _widthElement;
    [Authored] private LayoutElement? _heightElement;
    [Authored] private SlicedImageWithCustomPPI? _ppiImage;
    [Authored] private Rect _innerRect;

    /// <summary>The hole, in units of the canvas from its lower left corner.</summary>
    public void SetInnerRect(Rect rect)
    {
        if (_innerRect == rect)
            return;
        _innerRect = rect;
        Reorganise();
    }

    /// <summary>Greater values make the corners smaller.</summary>
    public void SetRoundness(float pixelsPerUnit) => _ppiImage.Alive()?.SetPixelsPerUnit(pixelsPerUnit);

    protected override void OnEnabled()
    {
        Screen.Changed += Reorganise;
        Reorganise();
    }

    protected override void OnDisabled() => Screen.Changed -= Reorganise;

    private void Reorganise()
    {
        float viewHeight = Canvas.Around(Owner)?.Root.Owner.Area!.Size.Y ?? InterfaceCamera.ScreenSize.Y;
        _leftElement.Alive()?.PreferredWidth = _innerRect.X;
        _topElement.Alive()?.PreferredHeight = viewHeight - _innerRect.Top;
        _widthElement.Alive()?.PreferredWidth = _innerRect.Width;
        _heightElement.Alive()?.PreferredHeight = _innerRect.Height;
    }
}
