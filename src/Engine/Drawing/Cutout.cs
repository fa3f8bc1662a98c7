/*
 * Works out where meshes land in the picture and what masks leave of them. Projection folds a
 * mesh's matrix and the camera's into four flat vectors, with which it places points or whole
 * boxes. The resulting Extent is tested against a Cutout, so that Batch can skip what is missed
 * and draw without a clip rectangle what is held.
 */
namespace Engine;

/// <summary>What masks leave of a picture that reaches from −1 to 1.</summary>
/// <param name="Shape">An image of the picture's size whose alpha cuts further.</param>
internal readonly record struct Cutout(Vector2 Min, Vector2 Max, RenderImage? Shape)
{
    public static readonly Cutout All = new(new(-1), new(1), null);

    public bool IsEmpty => Min.X >= Max.X || Min.Y >= Max.Y;

    /// <summary>
    /// Boxes that don't overlap end with Min beyond Max, which IsEmpty reports.
    /// </summary>
    public Cutout Cut(Vector2 min, Vector2 max) => new(Vector2.Max(Min, min), Vector2.Min(Max, max), Shape);

    public bool Misses(in Extent extent) => extent.Min.X > Max.X || extent.Min.Y > Max.Y || extent.Max.X < Min.X || extent.Max.Y < Min.Y;

    public bool Holds(in Extent extent) => extent.Min.X >= Min.X && extent.Min.Y >= Min.Y && extent.Max.X <= Max.X && extent.Max.Y <= Max.Y;
}

/// <summary>An upright box in the picture.</summary>
internal readonly record struct Extent(Vector2 Min, Vector2 Max)
{
    public static readonly Extent All = new(new(-1), new(1));

    public Extent Grow(Vector2 by) => new(Vector2.Max(Min - by, new Vector2(-1)), Vector2.Min(Max + by, Vector2.One));
}

/// <summary>From a mesh to the picture, without depth.</summary>
internal readonly struct Projection
{
    public readonly Vector2 X, Y, Z, Start;

    public Projection(in Matrix4x4 space, in Matrix4x4 toPicture)
    {
        // The rows of space are the mesh's axes and origin; the origin alone also takes
        // toPicture's translation.
        X = Turn(space.M11, space.M12, space.M13, toPicture);
        Y = Turn(space.M21, space.M22, space.M23, toPicture);
        Z = Turn(space.M31, space.M32, space.M33, toPicture);
        Start = Turn(space.M41, space.M42, space.M43, toPicture) + new Vector2(toPicture.M41, toPicture.M42);
    }

    /// <summary>
    /// Compares the slant with the size, so scale doesn't matter; a quarter turn fails, mirroring
    /// passes.
    /// </summary>
    public bool IsUpright => MathF.Abs(X.Y) + MathF.Abs(Y.X) < 1e-4f * (MathF.Abs(X.X) + MathF.Abs(Y.Y));

    public Vector2 Place(Vector3 point) => X * point.X + Y * point.Y + Z * point.Z + Start;

    public Extent Place(in Bounds bounds)
    {
        var (center, half) = ((bounds.Min + bounds.Max) / 2, (bounds.Max - bounds.Min) / 2);
        var middle = Place(center);
        // Each axis adds its full reach whatever its sign, so the extent covers the turned box.
        var reach = Vector2.Abs(X) * half.X + Vector2.Abs(Y) * half.Y + Vector2.Abs(Z) * half.Z;
        return new Extent(middle - reach, middle + reach);
    }

    private static Vector2 Turn(float x, float y, float z, in Matrix4x4 m) =>
        new(x * m.M11 + y * m.M21 + z * m.M31, x * m.M12 + y * m.M22 + z * m.M32);
}
