namespace Engine;

/// <summary>
/// Puts pictures and letters into one mesh of screen pixels. Places count from the upper left; what lies outside of
/// <see cref="Clip"/> is cut off.
/// </summary>
internal sealed class GuiPen
{
    public Mesh Mesh { get; set; } = null!;

    public Rect Clip { get; set; }

    public float Scale { get; set; } = 1;

    /// <summary>Multiplies everything.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Turns what is drawn around a point; null for upright. Nothing is cut then.</summary>
    public Matrix3x2? Turn { get; set; }

    public void Fill(Rect room, Sprite? picture, Color color)
    {
        if (color.A <= 0 || !room.Overlaps(Clip) && Turn is null)
            return;
        int first = Mesh.VertexCount;
        var target = Snap(room);
        target = target with { Y = -target.Top };
        var sprite = picture ?? Sprite.White;
        if (sprite.Border.IsEmpty)
            Mesh.Add(sprite, target, color * Color);
        else
            Mesh.AddSliced(sprite, target, color * Color, 1 / sprite.PixelsPerUnit);
        Finish(first);
    }

    /// <summary>As large as fits, in its own shape.</summary>
    public void Icon(Rect room, Sprite icon, Color color)
    {
        float scale = Math.Min(room.Width / icon.Size.X, room.Height / icon.Size.Y);
        if (scale > 0 && float.IsFinite(scale))
            Fill(Rect.Around(room.Center, icon.Size * scale), icon, color);
    }

    /// <param name="place">Of the layout's upper left corner.</param>
    /// <param name="width">Of the room that lines are set into.</param>
    public void Write(TextLayout layout, Vector2 place, float width, GuiStyle style)
    {
        if (style.Outline > 0)
            Write(layout, place, width, style, new TextInk(Vector2.Zero, style.Outline, 0, style.OutlineColor * Color));
        Write(layout, place, width, style, null);
    }

    public static float LeftOf(in TextLine line, float width, TextAlign align) => align switch
    {
        TextAlign.Left => 0,
        TextAlign.Center => (width - line.Width) / 2,
        _ => width - line.Width,
    };

    private void Write(TextLayout layout, Vector2 place, float width, GuiStyle style, TextInk? ink)
    {
        int first = Mesh.VertexCount;
        foreach (ref readonly var line in layout.Lines)
        {
            if (place.Y + line.Bottom < Clip.Y)
                continue;
            if (place.Y + line.Top > Clip.Top)
                break;
            float left = place.X + LeftOf(line, width, style.Align);
            // Letters stand on whole pixels, so that all lines look alike.
            var pen = new Vector2(0, -MathF.Round((place.Y + line.Baseline) * Scale) / Scale);
            foreach (ref readonly var character in layout.Characters.Slice(line.First, line.Count))
            {
                pen.X = left + character.X;
                if (pen.X > Clip.Right)
                    break;
                if (character.Glyph.Width > 0 && pen.X + character.Advance >= Clip.X)
                    TextInk.AddGlyph(Mesh, character, pen, style.TextColor * Color, ink);
            }
        }
        Finish(first);
    }

    /// <summary>Edges lie on whole pixels.</summary>
    private Rect Snap(Rect room) => Turn is not null ? room : Rect.FromCorners(Snap(room.Min), Snap(room.Max));

    private Vector2 Snap(Vector2 place) => new(MathF.Round(place.X * Scale) / Scale, MathF.Round(place.Y * Scale) / Scale);

    private void Finish(int first)
    {
        var vertices = Mesh.Vertices[first..];
        var window = Clip with { Y = -Clip.Top };
        for (int i = 0; i + 3 < vertices.Length && Turn is null; i += 4)
            Cut(vertices.Slice(i, 4), window);
        foreach (ref var vertex in vertices)
        {
            var place = new Vector2(vertex.Position.X, -vertex.Position.Y);
            if (Turn is { } turn)
                place = Vector2.Transform(place, turn);
            vertex.Position = new Vector3(place.X * Scale, Screen.Height - place.Y * Scale, 0);
            if (vertex.Spread > 0)
                (vertex.Spread, vertex.Softness) = (vertex.Spread * Scale, vertex.Softness * Scale);
        }
        Mesh.MarkChanged();
    }

    /// <summary>Leaves of a quad what lies in the window. The sides of leaning letters stay as they are.</summary>
    private static void Cut(Span<Vertex> quad, Rect window)
    {
        Vector3 low = quad[0].Position, across = quad[1].Position - low, upwards = quad[3].Position - low;
        var size = Vector2.Max(new Vector2(across.X, upwards.Y), new Vector2(1e-6f));
        var corner = new Vector2(low.X, low.Y);
        var from = Vector2.Clamp((window.Min - corner) / size, Vector2.Zero, Vector2.One);
        var to = Vector2.Clamp((window.Max - corner) / size, from, Vector2.One);
        if (upwards.X != 0 && to.X > from.X)
            (from.X, to.X) = (0, 1);
        if (from == Vector2.Zero && to == Vector2.One)
            return;
        var (uv, right, up) = (quad[0].Uv, quad[1].Uv - quad[0].Uv, quad[3].Uv - quad[0].Uv);
        Move(ref quad[0], from.X, from.Y);
        Move(ref quad[1], to.X, from.Y);
        Move(ref quad[2], to.X, to.Y);
        Move(ref quad[3], from.X, to.Y);

        void Move(ref Vertex vertex, float x, float y)
        {
            vertex.Position = low + across * x + upwards * y;
            vertex.Uv = uv + right * x + up * y;
        }
    }
}
