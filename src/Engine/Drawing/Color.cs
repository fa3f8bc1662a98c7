/*
 * Holds a colour as four floats and turns it to and from text. Parsing tries the table of names
 * first and then hex digits, read as one number and split into parts; ToString writes the
 * eight-digit form, which parsing reads back. Multiplying leaves parts outside 0 to 1 as they are,
 * and they are clamped when text is written.
 */
using System.Globalization;

namespace Engine;

/// <summary>A colour with straight (not premultiplied) alpha; 0 to 1 each.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1) : IParsable<Color>
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Blue = new(0, 0, 1);
    public static readonly Color Yellow = new(1, 1, 0);
    public static readonly Color Gray = new(0.5f, 0.5f, 0.5f);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>
    /// Must stand below the colours above: static fields are set in textual order, so entries such
    /// as White would otherwise still be all zero.
    /// </summary>
    private static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = White,
        ["black"] = Black,
        ["red"] = Red,
        ["green"] = Green,
        ["blue"] = Blue,
        ["yellow"] = Yellow,
        ["gray"] = Gray,
        ["grey"] = Gray,
        ["clear"] = Clear,
        ["orange"] = new(1, 0.65f, 0),
        ["purple"] = new(0.5f, 0, 0.5f),
        ["cyan"] = new(0, 1, 1),
        ["magenta"] = new(1, 0, 1),
        ["brown"] = new(0.65f, 0.16f, 0.16f),
        ["silver"] = new(0.75f, 0.75f, 0.75f),
        ["lime"] = Green,
        ["aqua"] = new(0, 1, 1),
        ["maroon"] = new(0.5f, 0, 0),
        ["navy"] = new(0, 0, 0.5f),
        ["olive"] = new(0.5f, 0.5f, 0),
        ["teal"] = new(0, 0.5f, 0.5f),
        ["lightblue"] = new(0.68f, 0.85f, 0.9f),
        ["darkblue"] = new(0, 0, 0.63f),
    };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color from, Color to, float part) =>
        FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), Math.Clamp(part, 0, 1)));

    /// <summary>"#rgb", "#rrggbb", "#rrggbbaa" or a plain name such as "red".</summary>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour.");

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // A miss also sets color to its default, which is what each failing return below leaves in
        // it.
        if (Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out color))
            return true;
        if (text is not ['#', .. var digits] || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
            return false;
        switch (digits.Length)
        {
            // One digit a part, so the divisor is 15: "#f80" gives 15/15, 8/15 and 0, with alpha
            // left at 1.
            case 3:
                color = new((bits >> 8) / 15f, (bits >> 4 & 15) / 15f, (bits & 15) / 15f);
                return true;
            case 6:
                // Shifts the three parts up and fills in full alpha: ff8000 becomes ff8000ff.
                color = FromBits(bits << 8 | 255);
                return true;
            case 8:
                color = FromBits(bits);
                return true;
            default:
                return false;
        }
    }

    static Color IParsable<Color>.Parse(string text, IFormatProvider? provider) => Parse(text);

    /// <summary>
    /// Null becomes an empty span, which is no name and doesn't start with '#', so the answer is
    /// false.
    /// </summary>
    static bool IParsable<Color>.TryParse(string? text, IFormatProvider? provider, out Color color) => TryParse(text, out color);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    public override string ToString()
    {
        // Adding a half before the cast rounds to the nearest byte: 0.5 gives 128, written as 80.
        uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
        return $"#{Byte(R):x2}{Byte(G):x2}{Byte(B):x2}{Byte(A):x2}";
    }

    private static Color FromBits(uint rgba) => new((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);
}
