namespace Match3.ECS.Systems;

/// <summary>Lays the conveyors of a level on the board, piece by piece.</summary>
internal sealed class ConveyorLayout
{
    private readonly LevelConfig _level;
    private readonly BoardContext _board;

    /// <summary>From the last piece of a looped conveyor to its first one, by the cell of the last.</summary>
    private readonly Dictionary<IntVector2, IntVector2> _leaps = [];

    public ConveyorLayout(LevelConfig level, BoardContext board)
    {
        (_level, _board) = (level, board);
        var pieces = level.BackgroundLayerData
            .Select((item, i) => (Item: item, Position: new IntVector2(i % level.Column, i / level.Column)))
            .Where(static piece => piece.Item?.Type == BackItemType.CONVEYOR)
            .ToList();
        foreach (var (item, position) in pieces)
        {
            if (item!.Index == -1 || board.CanHoldElement(position + item.Direction))
                continue;
            foreach (var other in pieces)
            {
                if (other.Item!.Index == item.Index && other.Position != position && !IsMiddlePiece(other.Position))
                    _leaps[position] = other.Position - position;
            }
        }
    }

    public void Create(BackItemsContext backItems, IntVector2 position, BackgroundItemData item) =>
        backItems.CreateConveyor(position, position + _leaps.GetValueOrDefault(position, item.Direction), item.Direction);

    /// <summary>Whether another piece leads here.</summary>
    private bool IsMiddlePiece(IntVector2 position) => position.SidePositions().Any(neighbour =>
        _board.Contains(neighbour)
        && _level.BackgroundLayerData.ElementAtOrDefault(neighbour.x + neighbour.y * _level.Column) is { Type: BackItemType.CONVEYOR } piece
        && neighbour + piece.Direction == position);
}
