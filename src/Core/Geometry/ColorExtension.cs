/*
 * Turns packed RGBA numbers into colours with channels from 0 to 1, and changes or compares
 * colours channel by channel.
 */
namespace Kernova.Extensions;

public static class ColorExtension
{
    /// <param name="value">0xRRGGBBAA.</param>
    public static Color ToColor(this uint value) =>
        new((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);

    public static Color WithAlpha(this Color color, float alpha) => color with { A = alpha };

    /// <summary>
    /// The bound is exclusive: with a maxDelta of 0 even equal colours differ.
    /// </summary>
    public static bool ApproximatelyEqual(this Color color, Color other, float maxDelta) =>
        MathF.Abs(color.R - other.R) < maxDelta
        && MathF.Abs(color.G - other.G) < maxDelta
        && MathF.Abs(color.B - other.B) < maxDelta
        && MathF.Abs(color.A - other.A) < maxDelta;
}
