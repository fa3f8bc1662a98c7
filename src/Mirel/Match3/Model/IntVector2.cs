using System.Collections.Immutable;

namespace Match3;

/// <summary>A cell of the board, or a step between cells. x grows to the right, y downwards from the top row.</summary>
[JsonObject(MemberSerialization.OptIn)]
public readonly record struct IntVector2([property: JsonProperty] int x, [property: JsonProperty] int y)
{
    public static readonly IntVector2 Zero = new(0, 0);
    public static readonly IntVector2 One = new(1, 1);
    public static readonly IntVector2 Right = new(1, 0);
    public static readonly IntVector2 Down = new(0, 1);
    public static readonly IntVector2 Left = new(-1, 0);
    public static readonly IntVector2 Up = new(0, -1);
    public static readonly IntVector2 UpRight = new(1, -1);
    public static readonly IntVector2 DownRight = new(1, 1);
    public static readonly IntVector2 DownLeft = new(-1, 1);
    public static readonly IntVector2 UpLeft = new(-1, -1);

    public static readonly ImmutableArray<IntVector2> SideDirections = [Right, Down, Left, Up];

    public IntVector2(IntVector2 source) : this(source.x, source.y)
    {
    }

    public float Magnitude => MathF.Sqrt(x * x + y * y);

    public static IntVector2 operator +(IntVector2 a, IntVector2 b) => new(a.x + b.x, a.y + b.y);

    public static IntVector2 operator -(IntVector2 a, IntVector2 b) => new(a.x - b.x, a.y - b.y);

    public static IntVector2 operator +(IntVector2 cell, Direction4 direction) => cell + (IntVector2)direction;

    public static IntVector2 operator -(IntVector2 cell, Direction4 direction) => cell - (IntVector2)direction;

    public static IntVector2 operator -(IntVector2 a) => new(-a.x, -a.y);

    /// <summary>Keeps y as it is: whoever places things in the world turns it over, since the world's y grows upwards.</summary>
    public static implicit operator Vector2(IntVector2 a) => new(a.x, a.y);

    public override int GetHashCode() => x * 256 + y;

    public override string ToString() => $"({x},{y})";
}
