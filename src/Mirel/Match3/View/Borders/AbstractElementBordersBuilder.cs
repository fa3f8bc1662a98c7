using Match3.ECS;

namespace Match3.Infrastructure.View;

/// <summary>Puts a piece on each corner of the covered cells, as the four cells around it want it.</summary>
public abstract class AbstractElementBordersBuilder : IElementBordersBuilder
{
    protected readonly M3ViewPrefabs _style;
    private readonly IntVector2 _boardSize;

    /// <summary>The covered cells, within a margin that never is.</summary>
    private readonly bool[,] _elementsCache;

    /// <summary>What the pieces stand for.</summary>
    private readonly Neighbor[,] _neighborsCache;

    private readonly SceneObject?[,] _borderParts;
    private readonly SceneObject _parent;

    protected AbstractElementBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    {
        (_parent, _style, _boardSize) = (parent, style, new IntVector2(columns, rows));
        _elementsCache = new bool[columns + 2, rows + 2];
        _neighborsCache = new Neighbor[columns + 1, rows + 1];
        _borderParts = new SceneObject?[columns + 1, rows + 1];
    }

    /// <summary>The covered cells around a corner.</summary>
    [Flags]
    protected enum Neighbor : byte
    {
        None = 0,
        BR = 1,
        BL = 2,
        TR = 4,
        TL = 8,
    }

    public virtual void AddCells(IntVector2[]? addedCells)
    {
        foreach (var cell in addedCells ?? [])
            AddCell(cell);
    }

    public virtual void RemoveCells(IntVector2[]? removedCells)
    {
        foreach (var cell in removedCells ?? [])
            RemoveCell(cell);
    }

    public virtual void AddCell(IntVector2 cell) => ReplaceCacheCell(cell, exists: true);

    public virtual void RemoveCell(IntVector2 cell) => ReplaceCacheCell(cell, exists: false);

    public virtual void Reset()
    {
        Array.Clear(_elementsCache);
        RebuildBorders();
    }

    public virtual SceneObject?[,] RebuildBorders()
    {
        for (int x = 0; x <= _boardSize.x; x++)
        {
            for (int y = 0; y <= _boardSize.y; y++)
                UpdateBorderElement(x, y);
        }
        return _borderParts;
    }

    /// <summary>Null where nothing is drawn.</summary>
    protected abstract SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor);

    /// <param name="rotation">In degrees, counter-clockwise.</param>
    protected SceneObject? AddElement(SceneObject? borderObjectPrefab, int x, int y, int rotation)
    {
        if (borderObjectPrefab.Alive()?.Copy(_parent) is not { } piece)
            return null;
        piece.LocalPosition = ViewFacade.PositionToBoard(x, y) + new Vector3(-0.5f, 0.5f, 0);
        piece.LocalAngle = rotation;
        return piece;
    }

    private void ReplaceCacheCell(IntVector2 cell, bool exists)
    {
        if (cell.x >= 0 && cell.x < _boardSize.x && cell.y >= 0 && cell.y < _boardSize.y)
            _elementsCache[cell.x + 1, cell.y + 1] = exists;
    }

    private void UpdateBorderElement(int x, int y)
    {
        var neighbor = GetNeighborsEnum(_elementsCache[x + 1, y + 1], _elementsCache[x, y + 1], _elementsCache[x + 1, y], _elementsCache[x, y]);
        if (neighbor == _neighborsCache[x, y])
            return;
        _neighborsCache[x, y] = neighbor;
        _borderParts[x, y].Alive()?.Destroy();
        _borderParts[x, y] = CreateBorderElement(x, y, neighbor);
    }

    private static Neighbor GetNeighborsEnum(bool bottomRightNeighbor, bool bottomLeftNeighbor, bool topRightNeighbor, bool topLeftNeighbor) =>
        (bottomRightNeighbor ? Neighbor.BR : 0) | (bottomLeftNeighbor ? Neighbor.BL : 0) | (topRightNeighbor ? Neighbor.TR : 0) | (topLeftNeighbor ? Neighbor.TL : 0);
}
