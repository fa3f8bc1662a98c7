namespace Match3.Infrastructure.View;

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
