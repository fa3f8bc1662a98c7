using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

public enum TextVertical
{
    Top,
    Middle,
    Bottom,
}

/// <summary>All that decides where characters stand. Lengths are in the text's own units.</summary>
/// <param name="Size">Height of one em.</param>
/// <param name="Width">Longer lines are broken; infinite for none.</param>
/// <param name="LineSpacing">1 is the font's own.</param>
/// <param name="LetterSpacing">Added behind each character, in em.</param>
/// <param name="IsRich">Tags are followed, not shown.</param>
/// <param name="Pictures">What "sprite" tags refer to.</param>
/// <param name="IsSociable">The last line takes a word from the one above, where it would have a single one.</param>
public readonly record struct TextStyle(
    Font Font, float Size, float Width = float.PositiveInfinity, float LineSpacing = 1, float LetterSpacing = 0,
    bool IsRich = true, IReadOnlyList<Sprite>? Pictures = null, bool IsSociable = false);

/// <summary>A character that takes room. <see cref="X"/> counts from the start of its line; the colour is null where no tag gives one.</summary>
public readonly record struct TextCharacter(
    int Code, Glyph Glyph, Font Font, float Size, float X, float Advance, Color? Color, bool IsItalic, bool IsThick, Sprite? Picture)
{
    internal bool IsSpace => Picture is null && Code is ' ' or '\t' or '\n';
}

/// <param name="Baseline">Distance of the base line below the top of the text.</param>
public readonly record struct TextLine(int First, int Count, float Width, float Baseline, float Ascent, float Descent)
{
    public float Top => Baseline - Ascent;

    public float Bottom => Baseline + Descent;
}

/// <summary>
/// Where the characters of a text stand, from the font's own measures and without rounding to pixels.
/// Follows the tags b, i, color, size, sprite and br; other tags are shown as they are, and so are those of <see cref="Plain"/>.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Of a picture among the text, in em.</summary>
    internal const float PictureHeight = 1.15f;

    /// <summary>Unicode's sign for an object among the text.</summary>
    private const int PictureCode = 0xFFFC;

    /// <summary>Takes no room. Behind the beginning of a tag it keeps it from being one.</summary>
    private const char WordJoiner = '\u2060';

    private readonly List<TextCharacter> _characters = [];
    private readonly List<TextLine> _lines = [];
    private readonly List<Span> _open = [];

    public TextLayout() { }

    public TextLayout(string text, in TextStyle style) => Set(text, style);

    public ReadOnlySpan<TextCharacter> Characters => CollectionsMarshal.AsSpan(_characters);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    public Vector2 Size { get; private set; }

    /// <summary>A word is longer than a line.</summary>
    public bool BreaksWords { get; private set; }

    public string Text { get; private set; } = "";

    public TextStyle Style { get; private set; }

    /// <summary>A part of a rich text that shows just as somebody has written it.</summary>
    public static string Plain(string written) => written.Replace("<", $"<{WordJoiner}", StringComparison.Ordinal);

    /// <summary>Does nothing when all is as it was.</summary>
    public void Set(string text, in TextStyle style)
    {
        if (text == Text && style == Style)
            return;
        (Text, Style) = (text, style);
        Read();
        Break();
    }

    /// <summary>Where a caret stands before a character, or behind the last one: its line, and how far along it.</summary>
    public (int Line, float Along) CaretAt(int character)
    {
        int number = 0;
        while (number < _lines.Count - 1 && character >= _lines[number + 1].First)
            number++;
        if (character <= _lines[number].First || _characters.Count == 0)
            return (number, 0);
        var before = _characters[Math.Min(character, _characters.Count) - 1];
        return (number, before.X + before.Advance);
    }

    private void Read()
    {
        _characters.Clear();
        _open.Clear();
        var span = new Span("", Style.Font, Style.Size, null);
        int previous = 0;
        for (int i = 0; i < Text.Length;)
        {
            if (Style.IsRich && Text[i] == '<' && ReadTag(Text.AsSpan(i), ref span) is > 0 and var length)
            {
                i += length;
                continue;
            }
            Rune.DecodeFromUtf16(Text.AsSpan(i), out var rune, out int used);
            i += used;
            if (rune.Value is '\r' or WordJoiner)
                continue;
            var font = span.IsBold && span.Font.Bold is { } bold ? bold : span.Font;
            var glyph = font.Find(rune.Value is 0xA0 or 0x202F or '\n' or '\t' ? ' ' : rune.Value);
            float advance = rune.Value == '\n' ? 0 : (glyph.Advance + Style.LetterSpacing) * span.Size;
            if (previous != 0 && _characters.Count > 0 && font.Kerning(previous, rune.Value) is not 0 and var kerning)
                CollectionsMarshal.AsSpan(_characters)[^1] = _characters[^1] with { Advance = _characters[^1].Advance + kerning * span.Size };
            _characters.Add(
                new TextCharacter(rune.Value, glyph, font, span.Size, 0, advance, span.Color, span.IsItalic, span.IsBold && font == span.Font, null));
            previous = rune.Value;
        }
    }

    /// <returns>The tag's length, 0 when it is none of ours.</returns>
    private int ReadTag(ReadOnlySpan<char> text, ref Span span)
    {
        int end = text.IndexOf('>');
        if (end < 0)
            return 0;
        var inside = text[1..end];
        if (inside is ['/', .. var closed])
        {
            int open = _open.FindLastIndex(new TagName(closed.ToString()).Matches);
            if (open < 0)
                return IsTag(closed) ? end + 1 : 0;
            // The span before the tag, but with what tags opened later still say.
            span = _open[open].Restore(span);
            _open.RemoveAt(open);
            return end + 1;
        }
        int equals = inside.IndexOf('=');
        var name = (equals < 0 ? inside : inside[..equals]).Trim();
        var value = equals < 0 ? default : inside[(equals + 1)..].Trim().Trim('"');
        switch (name)
        {
            case "b":
                Open("b", ref span, span with { IsBold = true });
                return end + 1;
            case "i":
                Open("i", ref span, span with { IsItalic = true });
                return end + 1;
            case "color" when Color.TryParse(value, out var color):
                Open("color", ref span, span with { Color = color });
                return end + 1;
            case "size" when TryReadSize(value, out float size):
                Open("size", ref span, span with { Size = size });
                return end + 1;
            case "br":
                _characters.Add(new TextCharacter('\n', Style.Font.Find(' '), Style.Font, span.Size, 0, 0, span.Color, false, false, null));
                return end + 1;
            case "sprite" when int.TryParse(value, out int number) && Style.Pictures is { } pictures && number >= 0 && number < pictures.Count:
                var picture = pictures[number];
                float width = picture.Size.X / picture.Size.Y * span.Size * PictureHeight;
                Color? tint = span.Color is { } tagged ? Color.White.WithAlpha(tagged.A) : null;
                _characters.Add(new TextCharacter(PictureCode, Style.Font.Find(' '), Style.Font, span.Size, 0, width, tint, false, false, picture));
                return end + 1;
            case "sprite":
                return end + 1;
            default:
                return 0;
        }
    }

    private bool TryReadSize(ReadOnlySpan<char> value, out float size)
    {
        bool isPart = value is [.., '%'];
        if (!float.TryParse(isPart ? value[..^1] : value, CultureInfo.InvariantCulture, out size))
            return false;
        size = isPart ? size / 100 * Style.Size : size;
        return true;
    }

    private static bool IsTag(ReadOnlySpan<char> name) => name is "b" or "i" or "color" or "size";

    private void Open(string tag, ref Span span, Span changed)
    {
        _open.Add(span with { Tag = tag });
        span = changed;
    }

    private void Break()
    {
        _lines.Clear();
        BreaksWords = false;
        var characters = CollectionsMarshal.AsSpan(_characters);
        float down = 0, widest = 0;
        int start = 0;
        do
        {
            int end = FindLineEnd(characters, start);
            if (Style.IsSociable)
                end = SpareWord(characters, start, end);
            AddLine(characters, start, end, ref down, ref widest);
            start = end;
        }
        while (start < characters.Length);
        if (characters is [.., { Code: '\n' }])
            AddLine(characters, start, start, ref down, ref widest);
        Size = new Vector2(widest, down);
    }

    private int FindLineEnd(ReadOnlySpan<TextCharacter> characters, int start)
    {
        float x = 0;
        int lastChance = -1;
        for (int i = start; i < characters.Length; i++)
        {
            ref readonly var character = ref characters[i];
            if (character.Code == '\n')
                return i + 1;
            // Spaces may stand out beyond the edge.
            if (!character.IsSpace && x + character.Advance > Style.Width * 1.0001f && i > start)
            {
                BreaksWords |= lastChance <= start;
                return lastChance > start ? lastChance : i;
            }
            x += character.Advance;
            if (character.IsSpace || character.Code == '-' || character.Picture is not null)
                lastChance = i + 1;
        }
        return characters.Length;
    }

    /// <returns>Where the line ends once it has given its last word to a single one below, if it can do without.</returns>
    private int SpareWord(ReadOnlySpan<TextCharacter> characters, int start, int end)
    {
        if (end >= characters.Length || characters[end - 1].Code == '\n')
            return end;
        float width = 0;
        for (int i = end; i < characters.Length && characters[i].Code != '\n'; i++)
        {
            if (characters[i].IsSpace && i + 1 < characters.Length && characters[i + 1].Code != '\n')
                return end;
            width += characters[i].Advance;
        }
        int word = end;
        while (word > start && characters[word - 1].IsSpace)
            width += characters[--word].Advance;
        while (word > start && !characters[word - 1].IsSpace)
            width += characters[--word].Advance;
        bool isAlone = true;
        for (int i = start; i < word - 1 && isAlone; i++)
            isAlone = !characters[i].IsSpace;
        return isAlone || width > Style.Width ? end : word;
    }

    private void AddLine(Span<TextCharacter> characters, int start, int end, ref float down, ref float widest)
    {
        float x = 0, width = 0, tallest = end > start ? 0 : Style.Size;
        for (int i = start; i < end; i++)
        {
            characters[i] = characters[i] with { X = x };
            x += characters[i].Advance;
            if (!characters[i].IsSpace)
                width = x;
            tallest = Math.Max(tallest, characters[i].Size);
        }
        var font = Style.Font;
        float extra = (font.LineHeight * Style.LineSpacing - font.Ascent - font.Descent) * tallest;
        float baseline = down + font.Ascent * tallest + (_lines.Count > 0 ? extra : 0);
        _lines.Add(new TextLine(start, end - start, width, baseline, font.Ascent * tallest, font.Descent * tallest));
        down = baseline + font.Descent * tallest;
        widest = Math.Max(widest, width);
    }

    /// <summary>How the text looks from here on; kept while a tag is open to return to it.</summary>
    private readonly record struct Span(string Tag, Font Font, float Size, Color? Color, bool IsBold = false, bool IsItalic = false)
    {
        public Span Restore(in Span now) => Tag switch
        {
            "b" => now with { IsBold = IsBold },
            "i" => now with { IsItalic = IsItalic },
            "color" => now with { Color = Color },
            _ => now with { Size = Size },
        };
    }

    private readonly record struct TagName(string Name)
    {
        public bool Matches(Span span) => span.Tag == Name;
    }
}
