namespace Engine;

/// <summary>A typeface whose glyphs lie as distances in a texture, so that they stay sharp at every size.</summary>
/// <param name="firstLayer">Layer of the texture where pages of glyphs begin.</param>
/// <param name="firstPage">The font's first one among them.</param>
public sealed class Font(FontIndex index, Texture texture, int firstLayer = 0, int firstPage = 0)
{
    /// <summary>A distance takes one channel, so this many pages share a layer.</summary>
    internal const int PagesInLayer = 4;

    /// <summary>For texts that name none: "fonts/regular" among the built-in resources.</summary>
    public static Font? Default => Assets.Get<Font>("fonts/regular");

    public string Name { get; init; } = "";

    public Texture Texture { get; } = texture;

    /// <summary>What "b" tags take; without one the same glyphs are drawn thicker.</summary>
    public Font? Bold { get; set; }

    public float Ascent => index.Ascent;

    public float Descent => index.Descent;

    public float LineHeight => index.LineHeight;

    public float CapHeight => index.CapHeight;

    /// <summary>From the outline to where the stored distances end, in em. Outlines cannot be wider.</summary>
    public float Spread => index.Spread / index.EmSize;

    internal float EmSize => index.EmSize;

    /// <summary>Where the card finds the glyph: the layer, and above it the channel, from 1.</summary>
    internal ushort LayerOf(in Glyph glyph)
    {
        var (layer, channel) = Math.DivRem(firstPage + glyph.Page, PagesInLayer);
        return (ushort)(firstLayer + layer | (channel + 1) << 8);
    }

    /// <summary>What is drawn for characters that the font lacks is a question mark.</summary>
    internal Glyph Find(int character) =>
        index.Glyphs.TryGetValue(character, out var glyph) || index.Glyphs.TryGetValue('?', out glyph) ? glyph : Missing;

    internal float Kerning(int first, int second) => index.Kerning.GetValueOrDefault(FontIndex.Pair(first, second));

    private static readonly Glyph Missing = new(0, 0, 0, 0, 0, 0, 0, 0.5f);
}
