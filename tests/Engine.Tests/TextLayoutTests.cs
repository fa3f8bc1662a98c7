/*
 * Checks how text is broken into lines, styled by tags and fitted into a box, both through
 * TextLayout directly and through the Text component. The expected values rest on the made-up font
 * from CreateFont: at size 10 a letter advances 5 and a line takes 10, so widths can be counted by
 * hand. LinesOf turns a layout into one string with a bar between lines, which the tests compare.
 */
using System.Numerics;

namespace EngineTests;

public sealed class TextLayoutTests : IDisposable
{
    private readonly Game _game = new();

    /// <summary>Each letter is half an em wide, each line one em high.</summary>
    private static readonly Font Font = CreateFont();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// "one two" is 7 characters, 35 wide: it still fits at exactly 35 and breaks at 34. A word
    /// wider than the line is cut, so 20 holds four letters. A hyphen allows a break after it, a
    /// no-break space does not, and unknown tags stay as text.
    /// </summary>
    [Theory]
    [InlineData("one two three", 45, "one two|three")]
    [InlineData("one two three", 35, "one two|three")]
    [InlineData("one two three", 34, "one|two|three")]
    [InlineData("unbreakable", 20, "unbr|eaka|ble")]
    [InlineData("a\nb\n", 99, "a|b|")]
    [InlineData("well-known", 26, "well-|known")]
    [InlineData("keep\u00A0us both", 40, "keep\u00A0us|both")]
    [InlineData("<b>bo</b>ld <color=red>re</color>d", 20, "bold|red")]
    [InlineData("5 < 6 <odd> 7", 200, "5 < 6 <odd> 7")]
    [InlineData("", 10, "")]
    public void Lines_break_at_the_width(string text, float width, string expected)
    {
        var layout = new TextLayout(text, new TextStyle(Font, 10, width));
        Assert.Equal(expected, LinesOf(layout));
        Assert.Equal(layout.Lines.Length * 10, layout.Size.Y, 0.001f);
    }

    /// <summary>
    /// The box holds 20 characters a line. Filling lines greedily gives 19 and 5 characters,
    /// evening them out gives 14 and 10. Plain text stays greedy, and so does the left-aligned text
    /// that needs three lines.
    /// </summary>
    [Theory]
    [InlineData("aaaa bbbb cccc dddd ee ff", TextAlign.Center, true, "aaaa bbbb cccc|dddd ee ff")]
    [InlineData("aaaa bbbb cccc dddd ee ff", TextAlign.Left, true, "aaaa bbbb cccc|dddd ee ff")]
    [InlineData("aaaa bbbb cccc dddd ee ff", TextAlign.Center, false, "aaaa bbbb cccc dddd|ee ff")]
    [InlineData("aaaa bbbb cccc dddd eeee ffff gggg hhhh ii jj", TextAlign.Left, true, "aaaa bbbb cccc dddd|eeee ffff gggg hhhh|ii jj")]
    public void Lines_are_evenly_long_but_where_somebody_types_or_reads_a_paragraph(string value, TextAlign align, bool isRich, string expected)
    {
        var text = new SceneObject("Text").Add<Text>();
        (text.Font, text.Size, text.Box, text.Align, text.Rich, text.Value) = (Font, 10, new Vector2(100, 50), align, isRich, value);
        Assert.Equal(expected, LinesOf(text.Layout));
    }

    [Fact]
    public void Tags_change_what_they_enclose()
    {
        var picture = new Sprite(new Texture(40, 20, new byte[3200]));
        // The colour is closed while the bold is still open, so tags may overlap: c has both, d
        // only the bold. The e at 200 percent is 20 high and decides the height of the line.
        var layout = new TextLayout("a<color=#f00>b<b>c</color>d</b><size=200%>e</size><sprite=0>", new TextStyle(Font, 10, Pictures: [picture]));
        Assert.Equal([null, Color.Red, Color.Red, null, null, null], layout.Characters.ToArray().Select(c => c.Color));
        Assert.Equal([false, false, true, true, false, false], layout.Characters.ToArray().Select(c => c.IsThick));
        Assert.Equal([5f, 5, 5, 5, 10, 23], layout.Characters.ToArray().Select(c => MathF.Round(c.Advance, 3)));
        Assert.Equal(20, layout.Size.Y, 0.001f);

        // Plain makes markup count as ordinary characters: the size and the closing tag inside it
        // are shown, and the outer bold lasts up to the a.
        layout = new TextLayout($"<b>{TextLayout.Plain("<size=0></b>")}a</b>", new TextStyle(Font, 10));
        Assert.Equal("<size=0></b>a", string.Concat(layout.Characters.ToArray().Select(static c => (char)c.Code)));
        Assert.All(layout.Characters.ToArray(), static c => Assert.Equal((10, true), (c.Size, c.IsThick)));
    }

    [Fact]
    public void Text_shrinks_into_its_box()
    {
        var text = new SceneObject("Text").Add<Text>();
        (text.Font, text.Size, text.Box) = (Font, 10, new Vector2(20, 25));
        (text.Align, text.Vertical) = (TextAlign.Right, TextVertical.Top);
        text.Value = "aa bbbb cc dddd ee";
        // The box reaches from -10 to 10 and from -12.5 to 12.5. The first line, "aa", is 10 wide,
        // so at the right it begins at 0, and its lower edge is 12.5 - 10 = 2.5.
        Assert.Equal(new Vector3(0, 2.5f, 0), text.CornersOf(0)[0].Position);
        // Character 8 is the first c, on the third line and so past the bottom of the box; it
        // still gets its four corners.
        Assert.Equal(4, text.CornersOf(8).Length);

        text.SmallestSize = 2;
        // Two words on a line are seven characters, which fit into 20 from a size of about 5.7
        // downwards; three such lines take about 17 of the 25.
        Assert.InRange(text.Layout.Style.Size, 5, 9.9f);
        Assert.True(text.Layout.Size.Y <= 25.01f);
        // Measuring ignores both the box and the shrinking: 18 characters at size 10 on one line.
        Assert.Equal(new Vector2(90, 10), text.Measure());
    }

    /// <summary>
    /// Ten letters fit into 40 at size 8, so the text shrinks and the word stays whole. Twenty-six
    /// would need a size of about 3, below the smallest of 6, so the word is cut instead, at eight
    /// letters a line as size 10 allows.
    /// </summary>
    [Theory]
    [InlineData("ab abcdefgh", "ab|abcdefgh")]
    [InlineData("abcdefghij ab", "abcdefghij|ab")]
    [InlineData("abcdefghijklmnopqrstuvwxyz", "abcdefgh|ijklmnop|qrstuvwx|yz")]
    public void Words_are_broken_only_where_they_would_be_too_small_to_read(string value, string expected)
    {
        var text = new SceneObject("Text").Add<Text>();
        (text.Font, text.Size, text.SmallestSize, text.Box, text.Value) = (Font, 10, 6, new Vector2(40, 40), value);
        Assert.Equal(expected, LinesOf(text.Layout));
    }

    /// <summary>
    /// The spaces and line feeds that end a line belong to its characters, so they are trimmed
    /// before comparing.
    /// </summary>
    private static string LinesOf(TextLayout layout) => string.Join('|', layout.Lines.ToArray().Select(line => string.Concat(
        layout.Characters.Slice(line.First, line.Count).ToArray().Select(c => char.ConvertFromUtf32(c.Code))).TrimEnd(' ', '\n')));

    private static Font CreateFont()
    {
        var glyphs = new Dictionary<int, Glyph>();
        // Covers the printable ASCII characters. The space has no width to draw but advances like
        // the rest.
        for (int i = ' '; i < 127; i++)
            glyphs[i] = new Glyph(0, 0, 0, i == ' ' ? 0 : 8, 16, 0, 0, 0.5f);
        var index = new FontIndex(16, 4, 1, 0, 1, 0.7f, 16, 16, ["page"], glyphs, new Dictionary<long, float>());
        return new Font(index, new Texture(16, 16, new byte[1024]));
    }
}
