/*
 * Keeps an axis-aligned box whose empty form has its corners swapped at infinity, so that joining
 * needs no special case, while the measures test for it and give zero.
 */
namespace Engine;

/// <summary>An upright box in space.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing yet; what joins it stands alone.</summary>
    public static readonly Bounds None = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public bool IsEmpty => Min.X > Max.X;

    public Vector3 Center => IsEmpty ? Vector3.Zero : (Min + Max) / 2;

    public Vector3 Size => IsEmpty ? Vector3.Zero : Max - Min;

    public Vector3 Extents => Size / 2;

    public Rect Rect => IsEmpty ? default : Engine.Rect.FromCorners(new(Min.X, Min.Y), new(Max.X, Max.Y));

    public Bounds Join(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds Join(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point) => Vector3.Min(Min, point) == Min && Vector3.Max(Max, point) == Max;

    public Bounds Transform(in Matrix4x4 matrix)
    {
        // Center and Size are zero for an empty box, which would otherwise come out as a point at
        // the matrix's translation.
        if (IsEmpty)
            return this;
        var half = Extents;
        // Absolute values cover all eight corners: half extents of 1, turned 45° about z, reach
        // about 1.41 in x and y.
        var reach = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
            + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        var center = Vector3.Transform(Center, matrix);
        return new(center - reach, center + reach);
    }
}
