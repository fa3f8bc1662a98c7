namespace Engine;

/// <summary>The field that is being written in.</summary>
internal sealed class GuiField(GuiPanel panel, int number)
{
    private static readonly Color Marked = Color.Parse("#ffb84080");

    private TextLayout? _layout;
    private Rect _room;
    private GuiStyle _style = GuiTree.Plain;
    private Vector2 _shift;
    private double _movedAt = Time.RealNow;

    public GuiPanel Panel { get; } = panel;

    public int Number { get; } = number;

    public TextEdit Edit { get; } = new();

    private Vector2 Start => new(_room.X + _shift.X, TopOf(_layout!, _room, _style) + _shift.Y);

    public static float TopOf(TextLayout layout, Rect room, GuiStyle style) => style.Vertical switch
    {
        TextVertical.Top => room.Y,
        TextVertical.Middle => room.Y + Math.Max(0, (room.Height - layout.Size.Y) / 2),
        _ => room.Top - layout.Size.Y,
    };

    /// <summary>The text has been given another value from outside.</summary>
    public void Follow(string text)
    {
        if (text != Edit.Value)
            Edit.Value = text;
    }

    public void Type(Key key)
    {
        _movedAt = Time.RealNow;
        if (key is not (Key.Up or Key.Down) || _layout is null)
        {
            Edit.Type(key);
            return;
        }
        var caret = CaretAt(Edit.ToCharacter(Edit.Caret));
        PointAt(new Vector2(caret.X, caret.Center.Y + (key == Key.Up ? -caret.Height : caret.Height)), TextEdit.KeepsMark);
    }

    public void PointAt(Vector2 place, bool keepsMark)
    {
        if (_layout is null)
            return;
        _movedAt = Time.RealNow;
        int nearest = 0;
        var best = new Vector2(float.PositiveInfinity);
        for (int i = 0; i <= _layout.Characters.Length; i++)
        {
            var caret = CaretAt(i);
            var away = new Vector2(MathF.Max(0, MathF.Max(caret.Y - place.Y, place.Y - caret.Top)), MathF.Abs(caret.X - place.X));
            if (away.X < best.X || (away.X == best.X && away.Y < best.Y))
                (nearest, best) = (i, away);
        }
        Edit.MoveTo(Edit.ToText(nearest), keepsMark);
    }

    public void Draw(GuiPen pen, TextLayout layout, Rect room, GuiStyle style)
    {
        (_layout, _room, _style, _shift) = (layout, room, style, default);
        var caret = CaretAt(Edit.ToCharacter(Edit.Caret));
        // A text that is longer than the field moves so that the caret shows.
        _shift = new Vector2(Math.Min(0, room.Right - caret.X), Math.Min(0, room.Top - caret.Top));
        caret = caret with { X = caret.X + _shift.X, Y = caret.Y + _shift.Y };
        for (int i = Edit.ToCharacter(Edit.Start), end = Edit.ToCharacter(Edit.End); i < end; i++)
        {
            var (left, right) = (CaretAt(i), CaretAt(i + 1));
            if (left.Y == right.Y)
                pen.Fill(left with { Width = right.X - left.X }, null, Marked);
        }
        pen.Write(layout, Start, WidthOfLines, style);
        if ((Time.RealNow - _movedAt) % 1 < 0.55)
            pen.Fill(caret with { X = caret.X - 0.5f, Width = 1.5f }, null, style.TextColor);
    }

    private float WidthOfLines => Math.Max(_room.Width, _layout!.Size.X);

    private Rect CaretAt(int character)
    {
        if (_layout!.Lines.IsEmpty)
            return default;
        var (number, along) = _layout.CaretAt(character);
        var line = _layout.Lines[number];
        var start = Start;
        return new Rect(start.X + GuiPen.LeftOf(line, WidthOfLines, _style.Align) + along, start.Y + line.Top, 0, line.Bottom - line.Top);
    }
}
