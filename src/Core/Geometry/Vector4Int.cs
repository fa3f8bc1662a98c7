namespace Kernova.Utils.Math;

/// <summary>A rectangle of cells, from its first corner up to the second, whose cell no longer belongs to it.</summary>
public record struct Vector4Int(int X1, int Y1, int X2, int Y2)
{
    public Vector4Int(Vector4Int other) : this(other.X1, other.Y1, other.X2, other.Y2)
    {
    }

    public override readonly string ToString() => $"X1={X1}, Y1={Y1}, X2={X2}, Y2={Y2}";
}
