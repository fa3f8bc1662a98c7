/*
 * Represents a changeable pair of integers that compares by value. The arithmetic operators build
 * new instances and leave their operands alone, while Set, the instance Flip and the setters of X
 * and Y change the vector for everyone who holds it. Conversions connect it with the
 * floating-point vectors of System.Numerics, and MessagePack goes through Vector2IntSysFormatter.
 */
using System.Numerics;
using MessagePack;
using Newtonsoft.Json;

namespace Kernova.Utils.Math;

/// <summary>
/// A cell, a size or a direction on the grid of a location. Instances are shared and can change: where one must not
/// follow another, take a copy.
/// </summary>
[MessagePackFormatter(typeof(Vector2IntSysFormatter))]
public sealed class Vector2IntSys : Vector2<int>, IEquatable<Vector2IntSys>
{
    /// <summary>
    /// Json.NET creates the vector with this constructor and then sets X and Y.
    /// </summary>
    [JsonConstructor]
    public Vector2IntSys()
    {
    }

    public Vector2IntSys(int x, int y) : base(x, y)
    {
    }

    public Vector2IntSys(int s) : base(s, s)
    {
    }

    public Vector2IntSys(Vector2IntSys other) : base(other.X, other.Y)
    {
    }

    /// <summary>
    /// Built anew on each call, as is Zero, so a caller who changes the result does not change it
    /// for others.
    /// </summary>
    public static Vector2IntSys One => new(1, 1);

    public static Vector2IntSys Zero => new(0, 0);

    [JsonIgnore, IgnoreMember]
    public float magnitude => MathF.Sqrt(X * X + Y * Y);

    [JsonIgnore, IgnoreMember]
    public float sqrMagnitude => X * X + Y * Y;

    [JsonIgnore, IgnoreMember]
    public bool IsSymmetric => X == Y;

    public static Vector2IntSys operator +(Vector2IntSys a, Vector2IntSys b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2IntSys operator -(Vector2IntSys a, Vector2IntSys b) => new(a.X - b.X, a.Y - b.Y);

    public static Vector2IntSys operator +(Vector2IntSys a, int i) => new(a.X + i, a.Y + i);

    public static Vector2IntSys operator -(Vector2IntSys a, int i) => new(a.X - i, a.Y - i);

    /// <summary>
    /// Null equals only null. The tests use "is null" because == would call this operator again.
    /// </summary>
    public static bool operator ==(Vector2IntSys? l, Vector2IntSys? r) => l is null ? r is null : l.Equals(r);

    public static bool operator !=(Vector2IntSys? l, Vector2IntSys? r) => !(l == r);

    public static explicit operator Vector2(Vector2IntSys? v) =>
        v is null ? throw new NullReferenceException("trying to convert null Vector2Int to Vector2") : new Vector2(v.X, v.Y);

    public static explicit operator Vector3(Vector2IntSys? v) =>
        v is null ? throw new NullReferenceException("trying to convert null Vector2Int to Vector3") : new Vector3(v.X, v.Y, 0);

    /// <summary>
    /// The casts cut off the fraction towards zero instead of rounding: (1.9, -1.9) becomes (1,
    /// -1).
    /// </summary>
    public static implicit operator Vector2IntSys(Vector2 v) => new((int)v.X, (int)v.Y);

    public static explicit operator Vector2IntSys(Vector3 v) => new((int)v.X, (int)v.Y);

    /// <summary>With x and y swapped; a symmetric vector is returned as it is.</summary>
    public static Vector2IntSys Flip(Vector2IntSys v) => v.IsSymmetric ? v : new Vector2IntSys(v.Y, v.X);

    /// <summary>Swaps x and y of this very vector.</summary>
    public void Flip() => (X, Y) = (Y, X);

    public void Set(int x, int y) => (X, Y) = (x, y);

    public Vector2IntSys Clone() => new(this);

    public bool Equals(Vector2IntSys? other) => other is not null && X == other.X && Y == other.Y;

    public override bool Equals(object? obj) => Equals(obj as Vector2IntSys);

    /// <summary>
    /// Depends on order: (1, 2) gives 399 and (2, 1) gives 795. It follows X and Y, so a vector
    /// must not change while it is a key in a dictionary or a member of a set.
    /// </summary>
    public override int GetHashCode() => unchecked(X * 397) ^ Y;

    public override string ToString() => $"({X}, {Y})";
}
