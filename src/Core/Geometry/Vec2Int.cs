/*
 * Holds a changeable pair of integers whose equality and text go by value: ToString writes the
 * form that Parse reads back, both independent of culture, and the implicit operators copy to and
 * from Vector2IntSys.
 */
using System.Globalization;

namespace Kernova.Utils.Math;

public class Vec2<T>(T x, T y)
{
    public T x = x;
    public T y = y;
}

/// <summary>A pair whose text, {3,-2}, can be a key in JSON.</summary>
public class Vec2Int(int x, int y) : Vec2<int>(x, y)
{
    public static implicit operator Vector2IntSys(Vec2Int v) => new(v.x, v.y);

    public static implicit operator Vec2Int(Vector2IntSys v) => new(v.X, v.Y);

    public static Vec2Int? Parse(string? text)
    {
        // Null text, a count of parts other than two, or a part that is no integer all end in null
        // instead of an exception.
        var parts = text?.Trim('{', '}').Split(',', StringSplitOptions.RemoveEmptyEntries);
        return parts is [var first, var second]
            && int.TryParse(first, NumberStyles.Integer, CultureInfo.InvariantCulture, out int x)
            && int.TryParse(second, NumberStyles.Integer, CultureInfo.InvariantCulture, out int y)
            ? new Vec2Int(x, y)
            : null;
    }

    public override bool Equals(object? obj) => obj is Vec2Int other && x == other.x && y == other.y;

    /// <summary>
    /// Rotating y by half the bits keeps swapped pairs such as (1,2) and (2,1) apart.
    /// </summary>
    public override int GetHashCode() => x ^ int.RotateLeft(y, 16);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{{{x},{y}}}");
}
