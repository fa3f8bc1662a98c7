namespace Match3.Infrastructure.View;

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
