using Match3.ECS;

namespace Match3.Infrastructure.View;

/// <summary>Amber grows together where it touches; what stands alone has no outline.</summary>
public sealed class AmberBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : AbstractElementBordersBuilder(parent, rows, columns, style)
{
    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var parts = _style.AmberBorders;
        return AddElement(neighbor switch
        {
            Neighbor.BR | Neighbor.BL => parts.Top,
            Neighbor.BR | Neighbor.TR => parts.Left,
            Neighbor.BL | Neighbor.TL => parts.Right,
            Neighbor.TR | Neighbor.TL => parts.Bottom,
            _ when int.PopCount((int)neighbor) > 2 => parts.Center,
            _ => null,
        }, x, y, 0);
    }
}

/// <summary>Its frame is drawn for the upper side and the upper left corner.</summary>
public abstract class FramedBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : AbstractElementBordersBuilder(parent, rows, columns, style)
{
    protected enum Piece
    {
        None,
        Side,
        OuterCorner,
        InnerCorner,
        Cross,
    }

    protected static (Piece Piece, int Rotation) GetPiece(Neighbor neighbor) => neighbor switch
    {
        Neighbor.BR => (Piece.OuterCorner, 0),
        Neighbor.BL => (Piece.OuterCorner, -90),
        Neighbor.BR | Neighbor.BL => (Piece.Side, 0),
        Neighbor.TR => (Piece.OuterCorner, 90),
        Neighbor.BR | Neighbor.TR => (Piece.Side, 90),
        Neighbor.BL | Neighbor.TR => (Piece.Cross, 0),
        Neighbor.BR | Neighbor.BL | Neighbor.TR => (Piece.InnerCorner, 90),
        Neighbor.TL => (Piece.OuterCorner, 180),
        Neighbor.BR | Neighbor.TL => (Piece.Cross, 90),
        Neighbor.BL | Neighbor.TL => (Piece.Side, -90),
        Neighbor.BR | Neighbor.BL | Neighbor.TL => (Piece.InnerCorner, 0),
        Neighbor.TR | Neighbor.TL => (Piece.Side, 180),
        Neighbor.BR | Neighbor.TR | Neighbor.TL => (Piece.InnerCorner, 180),
        Neighbor.BL | Neighbor.TR | Neighbor.TL => (Piece.InnerCorner, -90),
        _ => default,
    };
}

/// <summary>Some of its corners twinkle, and each crossing has a picture of its own.</summary>
public sealed class DarknessBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : FramedBordersBuilder(parent, rows, columns, style)
{
    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var parts = _style.DarknessBorders;
        return GetPiece(neighbor) switch
        {
            (Piece.Cross, 0) => AddElement(parts.BorderCornerCross_backslash, x, y, 0),
            (Piece.Cross, _) => AddElement(parts.BorderCornerCross_slash, x, y, 0),
            (Piece.OuterCorner, 0) => AddElement(parts.BorderCornerOuter_blink, x, y, 0),
            (Piece.InnerCorner, 90) => AddElement(parts.BorderCornerInner_blink, x, y, 90),
            (Piece.OuterCorner, var rotation) => AddElement(parts.BorderCornerOuter, x, y, rotation),
            (Piece.InnerCorner, var rotation) => AddElement(parts.BorderCornerInner, x, y, rotation),
            (Piece.Side, var rotation) => AddElement(parts.BorderSide, x, y, rotation),
            _ => null,
        };
    }
}

/// <summary>One for each gate.</summary>
public sealed class GatesBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : FramedBordersBuilder(parent, rows, columns, style)
{
    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var parts = _style.GateBorders;
        var (piece, rotation) = GetPiece(neighbor);
        return AddElement(piece switch
        {
            Piece.Side => parts.BorderSide,
            Piece.OuterCorner => parts.BorderCornerOuter,
            Piece.InnerCorner => parts.BorderCornerInner,
            Piece.Cross => parts.BorderCornerCross,
            _ => null,
        }, x, y, rotation);
    }
}

/// <summary>Sludge that one hit clears.</summary>
public class SludgeBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : AbstractElementBordersBuilder(parent, rows, columns, style)
{
    protected virtual M3ViewPrefabs.SludgeBorderParts Parts => _style.SludgeBorders;

    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var (template, rotation) = neighbor switch
        {
            Neighbor.BR => (Parts.OuterCorner, 0),
            Neighbor.BL => (Parts.OuterCorner, 270),
            Neighbor.BR | Neighbor.BL => (Parts.Side, 270),
            Neighbor.TR => (Parts.OuterCorner, 90),
            Neighbor.BR | Neighbor.TR => (Parts.Side, 0),
            Neighbor.BL | Neighbor.TR => (Parts.Bridge, 0),
            Neighbor.BR | Neighbor.BL | Neighbor.TR => (Parts.InnerCorner, 0),
            Neighbor.TL => (Parts.OuterCorner, 180),
            Neighbor.BR | Neighbor.TL => (Parts.Bridge, 90),
            Neighbor.BL | Neighbor.TL => (Parts.Side, 180),
            Neighbor.BR | Neighbor.BL | Neighbor.TL => (Parts.InnerCorner, 270),
            Neighbor.TR | Neighbor.TL => (Parts.Side, 90),
            Neighbor.BR | Neighbor.TR | Neighbor.TL => (Parts.InnerCorner, 90),
            Neighbor.BL | Neighbor.TR | Neighbor.TL => (Parts.InnerCorner, 180),
            _ => (null, 0),
        };
        return AddElement(template, x, y, rotation);
    }
}

/// <summary>Sludge that takes more than one hit.</summary>
public sealed class ImprovedSludgeBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : SludgeBordersBuilder(parent, rows, columns, style)
{
    protected override M3ViewPrefabs.SludgeBorderParts Parts => _style.ImprovedSludgeBorders;
}

/// <summary>The outlines of all gates, by index and colour, both from 0. Gates that the level doesn't have are null.</summary>
public sealed class GatesBordersBuilders
{
    private readonly GatesBordersBuilder?[,] _builders;

    public GatesBordersBuilders(bool[,] needBuilder, SceneObject parent, int rows, int columns, M3ViewPrefabs prefabs)
    {
        _builders = new GatesBordersBuilder?[needBuilder.GetLength(0), needBuilder.GetLength(1)];
        for (int index = 0; index < IndexesCount; index++)
        {
            for (int color = 0; color < ColorsCount; color++)
                _builders[index, color] = needBuilder[index, color] ? new GatesBordersBuilder(parent, rows, columns, prefabs) : null;
        }
    }

    public int IndexesCount => _builders.GetLength(0);

    public int ColorsCount => _builders.GetLength(1);

    public GatesBordersBuilder? this[int index, int color] => _builders[index, color];
}
