namespace Match3;

/// <summary>One of the four sides. The default value is <see cref="Down"/>, the usual way to fall.</summary>
public readonly record struct Direction4(Direction4.InnerDir4 _innerEnumValue)
{
    public enum InnerDir4 : byte
    {
        Down = 0,
        Left = 1,
        Up = 2,
        Right = 3,
    }

    public static readonly Direction4 Down = new(InnerDir4.Down);
    public static readonly Direction4 Left = new(InnerDir4.Left);
    public static readonly Direction4 Up = new(InnerDir4.Up);
    public static readonly Direction4 Right = new(InnerDir4.Right);

    public static explicit operator IntVector2(Direction4 direction) => direction._innerEnumValue switch
    {
        InnerDir4.Down => IntVector2.Down,
        InnerDir4.Left => IntVector2.Left,
        InnerDir4.Up => IntVector2.Up,
        InnerDir4.Right => IntVector2.Right,
        _ => IntVector2.Zero,
    };

    /// <summary>The side that the vector points to most; ties are vertical, and the zero vector points up.</summary>
    public static explicit operator Direction4(IntVector2 vector) => Math.Abs(vector.x) > Math.Abs(vector.y)
        ? vector.x < 1 ? Left : Right
        : vector.y < 1 ? Up : Down;

    public static Direction4 operator -(Direction4 direction) => direction._innerEnumValue switch
    {
        InnerDir4.Left => Right,
        InnerDir4.Right => Left,
        InnerDir4.Up => Down,
        _ => Up,
    };

    /// <summary>Picks the argument that belongs to this side.</summary>
    public T Cast<T>(T left, T up, T right, T down) => _innerEnumValue switch
    {
        InnerDir4.Left => left,
        InnerDir4.Up => up,
        InnerDir4.Right => right,
        _ => down,
    };

    public override int GetHashCode() => (int)_innerEnumValue + 36;

    public override string ToString() => _innerEnumValue.ToString();
}
