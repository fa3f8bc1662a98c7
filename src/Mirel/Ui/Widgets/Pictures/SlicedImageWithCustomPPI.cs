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
