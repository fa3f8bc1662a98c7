/*
 * Adds small helpers to the System.Numerics vectors: setting z, dividing by axis, exact text and
 * comparison with a tolerance.
 */
using System.Numerics;

namespace Kernova.Extensions;

public static class VectorExtension
{
    public static Vector3 WithZ(this Vector2 v, float z) => new(v, z);

    public static Vector3 WithZ(this Vector3 v, float z) => new(v.X, v.Y, z);

    /// <summary>Divides axis by axis; by nothing at all it complains and changes nothing.</summary>
    public static Vector2 InvScale(this Vector2 v, Vector2 scale)
    {
        // One unusable axis leaves both undivided, and the second is not checked once the first
        // has failed.
        if (!IsDivisor(scale.X, "x") || !IsDivisor(scale.Y, "y"))
            return v;
        return v / scale;
    }

    public static string ToExactString(this Vector2 v) => FormattableString.Invariant($"Vector2({v.X},{v.Y})");

    /// <summary>
    /// Compares each axis on its own, not the distance: with epsilon 1, (0,0) and (1,1) count as
    /// equal.
    /// </summary>
    public static bool ApproximatelyEqual(this Vector2 v, Vector2 other, float epsilon) =>
        MathF.Abs(v.X - other.X) <= epsilon && MathF.Abs(v.Y - other.Y) <= epsilon;

    private static bool IsDivisor(float scale, string axis)
    {
        if (!scale.IsApproximately(0) && !float.IsNaN(scale))
            return true;
        EngineLog.Error(FormattableString.Invariant($"scale.{axis} == {scale}"));
        return false;
    }
}
