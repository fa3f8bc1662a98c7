/*
 * Draws whole numbers as line strokes. DrawNumber splits the number into digits and works out
 * their size and places; DrawDigit follows the strokes of one digit, scales each point with N and
 * passes it through the caller's ToScreen to DebugLines.
 */
using System.Numerics;

namespace Kernova.Extensions;

/// <summary>Numbers made of debug lines, to label points in the world.</summary>
public static class DebugExtension
{
    private const float scaleX = 0.5f;
    private const float scaleY = 0.7f;
    private const float betweenDigitsX = 0.1f;

    /// <summary>
    /// Row of the dash in digits, right after the rows for 0 to 9, so the order of the rows must
    /// stay.
    /// </summary>
    private const int Minus = 10;

    /// <summary>Strokes from point to point, 8 wide and 12 high; a gap lifts the pen.</summary>
    private static readonly Vector2?[][] digits =
    [
        [P(0, 0), P(8, 0), P(8, 12), P(0, 12), P(0, 0), P(8, 12)],
        [P(4, 0), P(4, 12), P(3, 10)],
        [P(0, 12), P(8, 12), P(8, 7), P(0, 5), P(0, 0), P(8, 0)],
        [P(0, 12), P(8, 12), P(8, 0), P(0, 0), null, P(2, 6), P(8, 6)],
        [P(0, 12), P(0, 6), P(8, 6), null, P(8, 12), P(8, 0)],
        [P(8, 12), P(0, 12), P(0, 7), P(8, 5), P(8, 0), P(0, 0)],
        [P(8, 12), P(0, 12), P(0, 0), P(8, 0), P(8, 6), P(0, 6)],
        [P(0, 12), P(8, 12), P(3, 0)],
        [P(0, 0), P(8, 0), P(8, 12), P(0, 12), P(0, 0), null, P(0, 6), P(8, 6)],
        [P(0, 0), P(8, 0), P(8, 12), P(0, 12), P(0, 6), P(8, 6)],
        [P(1, 6), P(7, 6)],
    ];

    /// <param name="ToScreen">From the caller's plane to the world.</param>
    public static void DrawNumber(int num, Func<Vector2, Vector2> ToScreen, Vector2 worldPosition, Color color, float totalscale)
    {
        bool isNegative = num < 0;
        int count = Digits(num);
        // The digits share the total scale. For -42 at scale 1 each gets 0.5 and the step is -0.3
        // along the second axis: 2 is drawn at -0.35 from worldPosition, 4 at -0.65 and the dash,
        // which is not counted, at -0.95.
        float scale = totalscale / count;
        var step = new Vector2(0, -(scaleX + betweenDigitsX) * scale);
        var center = worldPosition + new Vector2(-0.5f * totalscale) - step * ((count - 1) * 0.5f);
        // Abs is taken of the single digit, not of the number, because int.MinValue has no
        // positive counterpart.
        for (int i = 0; i < count; i++, num /= 10, center += step)
            DrawDigit(int.Abs(num % 10), ToScreen, center, scale, color);
        if (isNegative)
            DrawDigit(Minus, ToScreen, center, scale, color);
    }

    public static int Digits(int number)
    {
        int count = 1;
        while ((number /= 10) != 0)
            count++;
        return count;
    }

    public static void DrawDigit(int digit, Func<Vector2, Vector2> ToScreen, Vector2 center, float scale, Color color)
    {
        Vector2? previous = null;
        foreach (var point in digits[digit])
        {
            // A gap leaves one of the two null, so no line is drawn to it or from it.
            if (previous is { } from && point is { } to)
                DebugLines.Draw(ToScreen(center + N(from) * scale).WithZ(0), ToScreen(center + N(to) * scale).WithZ(0), color);
            previous = point;
        }
    }

    /// <summary>Height runs along the first axis, width along the second: upright on the plane of a location.</summary>
    public static Vector2 N(Vector2 point) => new((point.Y - 6) * (scaleY / 12), (point.X - 4) * (scaleX / 8));

    public static Vector2 P(int x, int y) => new(x, y);
}
