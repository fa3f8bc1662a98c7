namespace Engine;

/// <summary>
/// A typeface as distance fields. Pages are PNG files beside the index. Every channel of a pixel holds the same value:
/// 0.5 on the outline, more inside, less outside, changing by 1 over twice the <paramref name="Spread"/>.
/// </summary>
/// <param name="EmSize">Page pixels for one em.</param>
/// <param name="Spread">Page pixels from the outline to the value 0 or 1.</param>
/// <param name="Ascent">From the base line up to the top of a line, in em.</param>
/// <param name="Descent">From the base line down to the bottom of a line, in em, positive.</param>
/// <param name="LineHeight">From one base line to the next, in em.</param>
/// <param name="CapHeight">Height of a capital letter, in em.</param>
/// <param name="Glyphs">By Unicode code point.</param>
/// <param name="Kerning">What to add to the advance between two characters, in em; the key comes from <see cref="Pair"/>.</param>
public sealed record FontIndex(
    float EmSize, float Spread, float Ascent, float Descent, float LineHeight, float CapHeight,
    int PageWidth, int PageHeight, string[] Pages,
    IReadOnlyDictionary<int, Glyph> Glyphs, IReadOnlyDictionary<long, float> Kerning)
{
    public static long Pair(int first, int second) => (long)first << 32 | (uint)second;

    public static FontIndex Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        var (emSize, spread, ascent, descent) = (reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var (lineHeight, capHeight) = (reader.ReadSingle(), reader.ReadSingle());
        var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
        var pages = new string[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
            pages[i] = reader.ReadString();
        var glyphs = new Dictionary<int, Glyph>();
        for (var left = reader.ReadInt32(); left > 0; left--)
            glyphs.Add(reader.ReadInt32(), Glyph.Read(reader));
        var kerning = new Dictionary<long, float>();
        for (var left = reader.ReadInt32(); left > 0; left--)
            kerning.Add(reader.ReadInt64(), reader.ReadSingle());
        return new FontIndex(emSize, spread, ascent, descent, lineHeight, capHeight, width, height, pages, glyphs, kerning);
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream);
        foreach (var number in (ReadOnlySpan<float>)[EmSize, Spread, Ascent, Descent, LineHeight, CapHeight])
            writer.Write(number);
        writer.Write(PageWidth);
        writer.Write(PageHeight);
        writer.Write(Pages.Length);
        foreach (var page in Pages)
            writer.Write(page);
        writer.Write(Glyphs.Count);
        foreach (var (character, glyph) in Glyphs)
        {
            writer.Write(character);
            glyph.Write(writer);
        }
        writer.Write(Kerning.Count);
        foreach (var (pair, add) in Kerning)
        {
            writer.Write(pair);
            writer.Write(add);
        }
    }
}

/// <summary>One character's picture: a rectangle of a page, in pixels from the lower left, and where it goes.</summary>
/// <param name="Width">0 for characters without a picture, such as the space.</param>
/// <param name="Left">From the pen to the rectangle's left side, in em; the spread around the outline is part of the rectangle.</param>
/// <param name="Bottom">From the base line up to the rectangle's lower side, in em.</param>
/// <param name="Advance">How far the pen moves on, in em.</param>
public sealed record Glyph(int Page, int X, int Y, int Width, int Height, float Left, float Bottom, float Advance)
{
    internal static Glyph Read(BinaryReader reader) => new(
        reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(),
        reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

    internal void Write(BinaryWriter writer)
    {
        foreach (var number in (ReadOnlySpan<int>)[Page, X, Y, Width, Height])
            writer.Write(number);
        foreach (var number in (ReadOnlySpan<float>)[Left, Bottom, Advance])
            writer.Write(number);
    }
}
