namespace Match3.Infrastructure.View;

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
