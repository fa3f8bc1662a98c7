namespace LevelEditor;

/// <summary>Over the board the pointer is the instrument in use.</summary>
public sealed class CursorController(Toolbar toolbar)
{
    private const float Tip = 5;

    private CursorData _current;
    private bool _isOutside;

    public void UpdateCursorData()
    {
        var instrument = toolbar.SelectedToolbarInstrument!;
        var size = instrument.Icon is { } icon ? icon.Size / icon.PixelsPerUnit : default;
        _current = new CursorData(instrument.Icon, instrument.Type switch
        {
            Instrument.Selection => size / 2,
            Instrument.Paintbrush => new Vector2(Tip, Tip),
            _ => new Vector2(Tip, size.Y - Tip),
        });
        if (!_isOutside)
            SetCursor();
    }

    public void MouseEnterBoardArea()
    {
        _isOutside = false;
        SetCursor();
    }

    public void MouseLeaveBoardArea()
    {
        _isOutside = true;
        MouseCursor.Show(null, default);
    }

    public void SetCursor() => MouseCursor.Show(_current.Texture, _current.Hotspot);

    /// <param name="Hotspot">The point that points, from the upper left corner in units of the picture.</param>
    private readonly record struct CursorData(Sprite? Texture, Vector2 Hotspot);
}
