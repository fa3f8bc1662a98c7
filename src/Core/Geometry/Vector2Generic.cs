namespace Kernova.Utils.Math;

public interface IVector2<T>
{
    T X { get; set; }

    T Y { get; set; }
}

public interface IVector4<T> : IVector2<T>
{
    T W { get; set; }

    T H { get; set; }
}

/// <summary>A pair of anything, so that records can hold pairs of numbers, texts or script values.</summary>
public class Vector2<T> : IVector2<T>
{
    public Vector2() : this(default!, default!)
    {
    }

    public Vector2(T x, T y) => (X, Y) = (x, y);

    public virtual T X { get; set; }

    public virtual T Y { get; set; }

    public bool Equals(Vector2<T>? other) =>
        other is not null
        && EqualityComparer<T>.Default.Equals(X, other.X)
        && EqualityComparer<T>.Default.Equals(Y, other.Y);

    public override bool Equals(object? obj) => obj is Vector2<T> other && other.GetType() == GetType() && Equals(other);

    public override int GetHashCode() => unchecked((X?.GetHashCode() ?? 0) * 397) ^ (Y?.GetHashCode() ?? 0);

    public override string ToString() => $"Vector2<>({X},{Y})";
}

/// <summary>A pair with a width and a height. Only the pair counts when two are compared.</summary>
public class Vector4<T> : Vector2<T>, IVector4<T>
{
    public Vector4() : this(default!, default!, default!, default!)
    {
    }

    public Vector4(T x, T y, T w, T h) : base(x, y) => (W, H) = (w, h);

    public virtual T W { get; set; }

    public virtual T H { get; set; }
}
