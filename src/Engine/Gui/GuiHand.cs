namespace Engine;

internal enum GuiAct
{
    None,
    Press,
    Drag,
    Release,
    Wheel,
    Write,
}

/// <summary>What the developer does to the panels: one finger or the mouse, and the keys.</summary>
internal sealed class GuiHand
{
    private const float WheelStep = 60;

    private (GuiPanel Panel, int Control)? _held;
    private Vector2 _wheel;

    public GuiAct Act { get; set; }

    /// <summary>In pixels from the lower left.</summary>
    public Vector2 Position { get; set; }

    public Vector2 Delta { get; set; }

    /// <summary>It has moved too far to be a click.</summary>
    public bool IsDrag { get; set; }

    /// <summary>The press was on the field that is being written in.</summary>
    public bool IsOnField { get; set; }

    /// <summary>The frontmost under it; while it holds something, the panel of that.</summary>
    public GuiPanel? Panel { get; set; }

    public GuiField? Field { get; private set; }

    /// <summary>Holds nothing.</summary>
    public bool IsFree => _held is null;

    public bool Holds(GuiPanel panel, int control) => _held == (panel, control);

    public void Hold(GuiPanel panel, int control) => _held = (panel, control);

    public void LetGo() => _held = null;

    public bool Writes(GuiPanel panel, int field) => Field is { } writing && writing.Panel == panel && writing.Number == field;

    public GuiField StartWriting(GuiPanel panel, int field, string text, bool multiline)
    {
        Field = new GuiField(panel, field);
        (Field.Edit.Multiline, Field.Edit.Value) = (multiline, text);
        Field.Edit.SelectAll();
        return Field;
    }

    public void StopWriting() => Field = null;

    public void Turn(Vector2 wheel) => _wheel = wheel;

    /// <summary>How far the wheel moves a view; the first one under it takes all.</summary>
    public Vector2 TakeWheel(bool isUpright)
    {
        var way = isUpright ? new Vector2(_wheel.X, -_wheel.Y) : new Vector2(_wheel.X - _wheel.Y, 0);
        _wheel = default;
        return way * WheelStep;
    }
}
