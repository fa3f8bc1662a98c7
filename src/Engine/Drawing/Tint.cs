/*
 * Packs a colour into one integer, red in the lowest byte and alpha in the highest, and multiplies
 * such colours without unpacking them to floats.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A colour as the graphics card takes it: four bytes, premultiplied. Alpha 0 with light in the colour adds to what lies behind.</summary>
public readonly record struct Tint(uint Bits)
{
    public static readonly Tint White = new(0xFFFFFFFF);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Tint From(Color color, float alpha = 1, bool additive = false)
    {
        float a = color.A * alpha;
        // The added half makes the cast round: 0.5 becomes 128. Clamping first keeps each part
        // inside its own byte.
        var v = Vector4.Clamp(new Vector4(color.R * a, color.G * a, color.B * a, additive ? 0 : a), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return new((uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24);
    }

    public static implicit operator Tint(Color color) => From(color);

    public static Tint operator *(Tint a, Tint b)
    {
        if (a.Bits == 0xFFFFFFFF)
            return b;
        if (b.Bits == 0xFFFFFFFF)
            return a;
        return new(Part(a.Bits, b.Bits, 0) | Part(a.Bits, b.Bits, 8) | Part(a.Bits, b.Bits, 16) | Part(a.Bits, b.Bits, 24));
    }

    /// <summary>
    /// The 127 rounds to the nearest: 128 times 128 gives 64, and 255 leaves the other part
    /// unchanged.
    /// </summary>
    private static uint Part(uint a, uint b, int shift) => ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
}
