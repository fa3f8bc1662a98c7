namespace UI.Custom;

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
