namespace Engine;

/// <summary>What lies under the faces of letters: moved, grown and blurred, in em.</summary>
internal readonly record struct TextInk(Vector2 Move, float Grow, float Blur, Color Color)
{
    /// <param name="pen">On the base line, where the character begins.</param>
    /// <param name="face">For characters without a colour of their own.</param>
    /// <param name="ink">Null for the face itself.</param>
    public static void AddGlyph(Mesh mesh, in TextCharacter character, Vector2 pen, Color face, TextInk? ink)
    {
        var (glyph, font, size) = (character.Glyph, character.Font, character.Size);
        mesh.Use(font.Texture);
        var low = pen + (new Vector2(glyph.Left, glyph.Bottom) + (ink?.Move ?? Vector2.Zero)) * size;
        var high = low + new Vector2(glyph.Width, glyph.Height) / font.EmSize * size;
        var page = new Vector2(font.Texture.Width, font.Texture.Height);
        var (from, to) = (new Vector2(glyph.X, glyph.Y) / page, new Vector2(glyph.X + glyph.Width, glyph.Y + glyph.Height) / page);
        float grow = (ink?.Grow ?? 0) + (character.IsThick ? 0.02f : 0);
        var vertex = new Vertex
        {
            Tint = ink is { } under ? under.Color.WithAlpha(under.Color.A * (character.Color?.A ?? 1)) : character.Color ?? face,
            Layer = font.LayerOf(glyph),
            Spread = 2 * font.Spread * size,
            Edge = 0.5f - Math.Min(grow / (2 * font.Spread), 0.47f),
            Softness = (ink?.Blur ?? 0) * size,
        };
        // Leaning glyphs stand on the same foot.
        float lean = character.IsItalic ? 0.2f : 0;
        float leanLow = (low.Y - pen.Y) * lean, leanHigh = (high.Y - pen.Y) * lean;
        Corner(low.X + leanLow, low.Y, from.X, from.Y);
        Corner(high.X + leanLow, low.Y, to.X, from.Y);
        Corner(high.X + leanHigh, high.Y, to.X, to.Y);
        Corner(low.X + leanHigh, high.Y, from.X, to.Y);
        mesh.CloseQuad();

        void Corner(float x, float y, float u, float v)
        {
            vertex.Position = new Vector3(x, y, 0);
            vertex.Uv = new Vector2(u, v);
            mesh.Add(vertex);
        }
    }
}
