using System.Numerics;
using Kernova.Utils.Math;

namespace Kernova.Isometry;

/// <summary>
/// From the plane of a location to the screen's world and back. A location's axes run along the diagonals of its cells:
/// x to the upper left, y to the upper right, one cell a unit.
/// </summary>
public interface ILocationCoordProvider
{
    Vector2IntSys GetCellSize();

    Vector2 FromLocationToWorld(Vector2 location);

    /// <summary>The corner of the cell with the largest y.</summary>
    Vector2 FromLocationToWorld(Vector2IntSys cell);

    Vector2 FromWorldToLocationFloat(Vector2 world);

    /// <summary>The cell over a world point. On a border it is the next one, where the rounders keep the number.</summary>
    Vector2IntSys FromWorldToLocation(Vector2 world);

    int PositionRounder(float v);

    Vector2IntSys VectorRounder(Vector2 v);
}

/// <summary>Cells as flat diamonds.</summary>
/// <param name="cellSize">Width and height of a diamond; handed out by <see cref="GetCellSize"/> as it is.</param>
public class IsoCoordProvider(Vector2IntSys? cellSize = null) : ILocationCoordProvider
{
    public static readonly Vector2IntSys defaultCellSize = new(100, 50);

    private readonly Vector2IntSys _cellSize = cellSize ?? defaultCellSize;

    public virtual Vector2IntSys GetCellSize() => _cellSize;

    public virtual Vector2 FromLocationToWorld(Vector2 location) =>
        new((location.Y - location.X) * _cellSize.X * 0.5f, (location.X + location.Y) * _cellSize.Y * 0.5f);

    public virtual Vector2 FromLocationToWorld(Vector2IntSys cell) => FromLocationToWorld((Vector2)cell);

    public virtual Vector2 FromWorldToLocationFloat(Vector2 world)
    {
        float a = world.X / _cellSize.X, b = world.Y / _cellSize.Y;
        return new Vector2(b - a, a + b);
    }

    public virtual Vector2IntSys FromWorldToLocation(Vector2 world)
    {
        var location = FromWorldToLocationFloat(world);
        return new Vector2IntSys((int)MathF.Floor(location.X) + 1, (int)MathF.Floor(location.Y) + 1);
    }

    public virtual int PositionRounder(float v) => (int)MathF.Ceiling(v);

    public virtual Vector2IntSys VectorRounder(Vector2 v) => new(PositionRounder(v.X), PositionRounder(v.Y));
}

/// <summary>The conversions of the running game, for everyone.</summary>
public class Iso(ILocationCoordProvider provider) : Inst<Iso>
{
    private readonly ILocationCoordProvider _provider = provider;

    public static int CellX => CellSize.X;

    public static int CellY => CellSize.Y;

    private static Vector2IntSys CellSize => Instance?._provider?.GetCellSize() ?? IsoCoordProvider.defaultCellSize;

    private static ILocationCoordProvider Provider => Instance!._provider;

    /// <inheritdoc cref="ILocationCoordProvider.FromLocationToWorld(Vector2)"/>
    public static Vector2 FromLocationToWorld(Vector2 location) => Provider.FromLocationToWorld(location);

    /// <inheritdoc cref="ILocationCoordProvider.FromLocationToWorld(Vector2IntSys)"/>
    public static Vector2 FromLocationToWorld(Vector2IntSys cell) => Provider.FromLocationToWorld(cell);

    public static Vector2 FromWorldToLocationFloat(Vector2 world) => Provider.FromWorldToLocationFloat(world);

    /// <inheritdoc cref="ILocationCoordProvider.FromWorldToLocation"/>
    public static Vector2IntSys FromWorldToLocation(Vector2 world) => Provider.FromWorldToLocation(world);

    public static int PositionRounder(float v) => Provider.PositionRounder(v);

    public static Vector2IntSys VectorRounder(Vector2 v) => Provider.VectorRounder(v);
}
