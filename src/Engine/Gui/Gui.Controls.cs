/*
 * Draws the parts of a panel and answers the hand, with the same code for all three passes.
 * Measuring only notes the parts and leaves values unchanged; reacting finds their rooms again and
 * changes values; drawing paints and marks where touches are caught. Parts that can be touched
 * count themselves in the order they are named, and the hand knows a press by panel and number. So
 * the numbers must run alike when reacting and drawing, and from frame to frame while a touch
 * lasts.
 */
namespace Engine;

/// <summary>The parts that show something and answer.</summary>
public sealed partial class Gui
{
    /// <summary>
    /// Take runs in all passes, since it also moves on to the next part; the label itself shows
    /// only when drawing.
    /// </summary>
    public void Label(in GuiContent content, GuiStyle style, GuiSize size = default) => Label(Take(GuiKind.Item, style, size, content), content, style);

    /// <param name="room">In the panel, also when it is named inside an area.</param>
    public void Label(Rect room, in GuiContent content, GuiStyle style)
    {
        if (_pass != Pass.Draw)
            return;
        if (style.HasBackground)
            Background(room, style, _panel.CatchesTouches);
        Show(room, content, style);
    }

    /// <returns>It was pressed and released just now.</returns>
    public bool Button(in GuiContent content, GuiStyle style, GuiSize size = default) => Button(Take(GuiKind.Item, style, size, content), content, style);

    /// <summary>
    /// True only when reacting, if the press began here and the release comes inside the room and
    /// ends no drag. Sliding off before letting go presses nothing.
    /// </summary>
    public bool Button(Rect room, in GuiContent content, GuiStyle style)
    {
        if (_pass == Pass.Measure)
            return false;
        int control = ++_controls;
        if (_pass == Pass.React)
            return React(room, control) && _hand is { Act: GuiAct.Release, IsDrag: false } && IsUnderPointer(room);
        // Held looks pressed only while the pointer is inside, which matches when a release would
        // count.
        bool isHeld = _hand.Holds(_panel, control) && IsUnderPointer(room);
        bool isOver = _hand.IsFree && IsUnderPointer(room);
        _pen.Fill(room, isHeld ? style.PressedPicture ?? style.Picture : style.Picture, style.HasBackground ? style.Fill ?? Color.White : Color.Clear);
        // A held button is darkened only if it has no picture of its own for that; one that is not
        // held is lightened under a free pointer.
        if (isHeld ? style.PressedPicture is null : isOver)
            _pen.Fill(room, style.Picture, isHeld ? Held : Over);
        if (style.Frame is { } frame)
            _pen.Fill(room, frame, style.FrameColor);
        MarkSolid(room);
        Show(room, content, style);
        return false;
    }

    /// <summary>A button that stays on.</summary>
    /// <returns>The new value.</returns>
    public bool Toggle(bool value, in GuiContent content, GuiStyle off, GuiStyle on, GuiSize size = default) =>
        Button(content, value ? on : off, size) ? !value : value;

    /// <summary>One line that can be written in, or several.</summary>
    /// <returns>What stands in it now.</returns>
    public string TextField(string text, GuiStyle style, GuiSize size = default, bool multiline = false)
    {
        var room = Take(GuiKind.Item, style, size, text);
        if (_pass == Pass.Measure)
            return text;
        // Two numbers: the field's says who is being written in and outlasts the touch, the
        // control's says who holds the touch.
        int field = ++_fields;
        int control = ++_controls;
        var writing = _hand.Writes(_panel, field) ? _hand.Field : null;
        if (_pass == Pass.Draw)
        {
            DrawField(text, room, style, writing);
            return text;
        }
        bool isTouched = React(room, control);
        if (isTouched && _hand.Act == GuiAct.Press)
        {
            _hand.IsOnField = true;
            // A press in a field that is already being written in keeps its GuiField.
            writing ??= _hand.StartWriting(_panel, field, text, multiline);
        }
        if (writing is null)
            return text;
        // Only here can the result differ from the text passed in, so the caller must store what
        // comes back.
        if (_hand.Act == GuiAct.Write)
            return writing.Edit.Value;
        writing.Follow(text);
        if (isTouched && _hand.Act is GuiAct.Press or GuiAct.Drag)
            writing.PointAt(Pointer, keepsMark: _hand.Act == GuiAct.Drag);
        return text;
    }

    /// <param name="writing">Null while nobody writes in it.</param>
    private void DrawField(string text, Rect room, GuiStyle style, GuiField? writing)
    {
        MarkSolid(room);
        _pen.Fill(room, style.Picture, style.HasBackground ? style.Fill ?? Color.White : Color.Clear);
        if (style.Frame is { } frame)
            _pen.Fill(room, frame, writing is null ? style.FrameColor : style.WritingColor);
        var inner = Inside(room, style);
        var layout = _texts.Get(text, style, style.Wraps ? inner.Width : float.PositiveInfinity);
        var clip = _pen.Clip;
        // Two units more on the left and right stay visible than the text has room for: 10 to 110
        // becomes 8 to 112.
        _pen.Clip = clip.Intersect(inner with { X = inner.X - 2, Width = inner.Width + 4 });
        if (writing is null)
        {
            Write(inner, layout, style);
        }
        else
        {
            writing.Follow(text);
            writing.Draw(_pen, layout, inner, style);
        }
        _pen.Clip = clip;
    }

    /// <summary>A handle that is drawn between two values.</summary>
    /// <param name="thumb">Its width is that of the handle.</param>
    public float Slider(float value, float least, float most, GuiStyle back, GuiStyle thumb, GuiSize size = default)
    {
        var room = Take(GuiKind.Item, back, size, default);
        // Without a width of its own the handle is as long as the slider is high.
        float length = thumb.Width ?? room.Height;
        float part = (value - least) / (most - least);
        float moved = Slide(room, Axis.X, part, length, back, thumb);
        // An untouched slider returns the very value it got, free of rounding and even if it lies
        // out of range. From 10 to 20, a handle moved to 0.75 gives 17.5.
        return moved == part ? value : least + moved * (most - least);
    }

    /// <summary>What is pressed here, and by no part before it, moves by the finger: named last in a window, it makes the whole of it a handle.</summary>
    /// <returns>The room where it has been drawn to.</returns>
    public Rect DragHandle(Rect room)
    {
        if (_pass == Pass.Measure)
            return room;
        int control = ++_controls;
        // The hand moves in pixels with y upwards, the panel in its own units with y downwards: at
        // scale 2, a move of (10, 6) adds 5 to X and takes 3 from Y.
        if (_pass == Pass.React && React(room, control) && _hand.Act == GuiAct.Drag)
            return room with { X = room.X + _hand.Delta.X / _pen.Scale, Y = room.Y - _hand.Delta.Y / _pen.Scale };
        return room;
    }

    /// <summary>The touch that happens now belongs to this part: it began here.</summary>
    private bool React(Rect room, int control)
    {
        // The first part under the pointer takes a free hand, so order decides between parts that
        // overlap. Later acts need only the hold, not the pointer inside.
        if (_hand.Act == GuiAct.Press && _hand.IsFree && IsUnderPointer(room))
            _hand.Hold(_panel, control);
        return _hand.Holds(_panel, control);
    }

    /// <summary>
    /// Works in parts of the way, 0 to 1, for sliders and scroll bars alike. Returning the same
    /// part tells the caller that nothing moved.
    /// </summary>
    private float Slide(Rect room, Axis axis, float part, float thumbLength, GuiStyle back, GuiStyle thumb)
    {
        if (_pass == Pass.Measure)
            return part;
        int control = ++_controls;
        // The way is shorter than the room by the handle, so that at 1 the handle still ends
        // inside.
        float length = (axis == Axis.X ? room.Width : room.Height) - thumbLength;
        if (_pass == Pass.React)
        {
            if (!React(room, control) || _hand.Act is not (GuiAct.Press or GuiAct.Drag) || length <= 0)
                return part;
            // Measured from the middle of the handle, which therefore centres on the pointer: room
            // 110, handle 10, pointer at 55 gives (55 - 5) / 100 = 0.5.
            float start = (axis == Axis.X ? room.X : room.Y) + thumbLength / 2;
            return Math.Clamp(((axis == Axis.X ? Pointer.X : Pointer.Y) - start) / length, 0, 1);
        }
        Background(room, back, isSolid: true);
        float shift = Math.Clamp(part, 0, 1) * length;
        var handle = axis == Axis.X ? new Rect(room.X + shift, room.Y, thumbLength, room.Height) : new Rect(room.X, room.Y + shift, room.Width, thumbLength);
        _pen.Fill(handle, thumb.Picture, thumb.Fill ?? Color.White);
        return part;
    }

    /// <summary>
    /// Runs when reacting and drawing, after the room is found and before its view is added, so
    /// Clip is still that of the surroundings. Without a node the content counts as large as the
    /// room, and nothing scrolls.
    /// </summary>
    private View OpenScroll(Rect room, GuiNode? node, GuiStyle bar, GuiStyle thumb, ref Vector2 position)
    {
        var inner = node?.Inner ?? room.Size;
        var view = node is { HasBar: true } ? room with { Width = room.Width - BarWidthOf(bar) } : room;
        if (_pass == Pass.React && _hand.Act == GuiAct.Wheel && IsUnderPointer(view) && (inner.Y > view.Height || inner.X > view.Width))
            position += _hand.TakeWheel(inner.Y > view.Height);
        var most = Vector2.Max(inner - view.Size, Vector2.Zero);
        // Clamped in both passes, so a position kept by the caller comes back into range when the
        // content shrinks.
        position = Vector2.Clamp(position, Vector2.Zero, most);
        if (view.Width == room.Width || most.Y <= 0)
        {
            // Controls keep their numbers when the bar comes and goes.
            _controls++;
        }
        else
        {
            var track = room with { X = view.Right, Width = room.Width - view.Width };
            // The handle shows the visible share, but never less than half the bar's width: 200 of
            // 800 on a track of 200 gives 50.
            float length = Math.Max(track.Width / 2, track.Height * view.Height / inner.Y);
            float part = position.Y / most.Y;
            float moved = Slide(track, Axis.Y, part, length, bar, thumb);
            if (moved != part)
                position.Y = moved * most.Y;
        }
        // Moving the origin back scrolls the content: at position 300, what lies at 300 appears at
        // the top of the view.
        return new View(view.Min - position, Clip.Intersect(view));
    }

    private void Show(Rect room, in GuiContent content, GuiStyle style)
    {
        // Reached only when drawing; where several parts lie under the pointer, the last one drawn
        // sets the tooltip.
        if (content.Tooltip is { Length: > 0 } && IsUnderPointer(room))
            Tooltip = content.Tooltip;
        var inner = Inside(room, style);
        var clip = _pen.Clip;
        _pen.Clip = clip.Intersect(room);
        if (content.Icon is { } icon)
        {
            if (content.Text is not { Length: > 0 })
            {
                _pen.Icon(inner, icon, Color.White);
                _pen.Clip = clip;
                return;
            }
            float side = style.IconSize > 0 ? style.IconSize : style.FontSize * LineHeight;
            float gap = style.FontSize * IconGap;
            float whole = side + gap + _texts.Get(content.Text, style, float.PositiveInfinity).Size.X;
            // Icon, gap and text are centred as one: 14 + 4 + 40 in a width of 100 starts at 21.
            // What is too wide starts at the left edge.
            float start = style.Align == TextAlign.Center ? Math.Max(0, (inner.Width - whole) / 2) : 0;
            _pen.Icon(new Rect(inner.X + start, inner.Center.Y - side / 2, side, side), icon, Color.White);
            inner = inner with { X = inner.X + start + side + gap, Width = inner.Width - start - side - gap };
            Write(inner, _texts.Get(content.Text, style, float.PositiveInfinity), style, isBesideIcon: true);
        }
        else if (content.Text is { Length: > 0 } text)
        {
            Write(inner, _texts.Get(text, style, style.Wraps ? inner.Width : float.PositiveInfinity), style);
        }
        _pen.Clip = clip;
    }

    /// <summary>
    /// Beside an icon the width is the text's own, because Show has already placed it.
    /// </summary>
    private void Write(Rect inner, TextLayout layout, GuiStyle style, bool isBesideIcon = false)
    {
        // What is too long begins at its beginning.
        float width = isBesideIcon || layout.Size.X > inner.Width ? layout.Size.X : inner.Width;
        _pen.Write(layout, new Vector2(inner.X, GuiField.TopOf(layout, inner, style)), width, style);
    }

    /// <summary>
    /// Padding larger than the room leaves a size of 0, not a negative one.
    /// </summary>
    private static Rect Inside(Rect room, GuiStyle style) => new(
        room.X + style.Padding.Left, room.Y + style.Padding.Top,
        Math.Max(0, room.Width - style.Padding.Left - style.Padding.Right), Math.Max(0, room.Height - style.Padding.Top - style.Padding.Bottom));
}
