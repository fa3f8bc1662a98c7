/*
 * Rect and Border are plain values that share one text reader, FourNumbers, which reads them the
 * same way in each culture. Their TryParse methods copy its four numbers in order, and Parse turns
 * a failure into a FormatException.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Engine;

/// <summary>An upright rectangle; X and Y are its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height) : IParsable<Rect>
{
    public static Rect FromCorners(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    public static Rect Around(Vector2 center, Vector2 size) => new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    public float Right => X + Width;

    public float Top => Y + Height;

    public Vector2 Min => new(X, Y);

    public Vector2 Max => new(X + Width, Y + Height);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// Left and lower edges belong to it, right and top ones don't, so of two rectangles side by
    /// side just one contains a point on their common edge.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>
    /// Rectangles that merely touch don't overlap.
    /// </summary>
    public bool Overlaps(Rect other) => other.X < Right && other.Right > X && other.Y < Top && other.Top > Y;

    /// <summary>What both cover; without size where they don't meet.</summary>
    public Rect Intersect(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        // The upper corner is never let below the lower one. For 0 to 10 and 20 to 30, min is 20
        // and max becomes 20, so the width is 0 and not -10.
        return FromCorners(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    /// <summary>
    /// A negative number shrinks it; beyond half a side, that side's length turns negative.
    /// </summary>
    public Rect Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    /// <summary>"x y width height".</summary>
    public static Rect Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var rect) ? rect : throw new FormatException($"\"{text}\" is no rectangle.");

    /// <summary>
    /// On failure rect may hold the numbers read so far, so callers must go by the result.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Rect rect)
    {
        bool isOne = FourNumbers.TryRead(text, out var n);
        rect = new Rect(n.X, n.Y, n.Z, n.W);
        return isOne;
    }
}

/// <summary>Widths at the four sides.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top) : IParsable<Border>
{
    public bool IsEmpty => this == default;

    /// <summary>"left bottom right top", or one number for all.</summary>
    public static Border Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var border) ? border : throw new FormatException($"\"{text}\" gives no four sides.");

    /// <summary>
    /// "4" gives 4 on each side, "1 2 3 4" fills them from left to top, and two or three numbers
    /// fail.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Border border)
    {
        bool isOne = FourNumbers.TryRead(text, out var n);
        border = new Border(n.X, n.Y, n.Z, n.W);
        return isOne;
    }
}

internal static class FourNumbers
{
    /// <summary>Parted by blanks; a single one stands for all.</summary>
    public static bool TryRead(ReadOnlySpan<char> text, out Vector4 numbers)
    {
        numbers = default;
        int count = 0;
        foreach (var part in text.Split(' '))
        {
            // Blanks in a row leave empty parts between them, which don't count.
            if (text[part].IsEmpty)
                continue;
            // A fifth number fails here, before it could be written past the vector's end.
            if (count == 4 || !float.TryParse(text[part], CultureInfo.InvariantCulture, out float number))
                return false;
            numbers[count++] = number;
        }
        if (count == 1)
            numbers = new Vector4(numbers.X);
        return count is 1 or 4;
    }
}
