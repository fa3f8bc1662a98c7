namespace Match3.ECS.Systems;

public sealed partial class FillBoardSystem
{
    /// <summary>From the last piece of a looped conveyor to its first one, by the cell index of the last.</summary>
    private readonly Dictionary<int, IntVector2> _conveyorsTeleportDirections = [];

    private void PrepareConveyorsTeleportDirections()
    {
        var pieces = _config.BackgroundLayerData
            .Select((item, i) => (Item: item, Index: i, Position: PositionOf(i)))
            .Where(piece => piece.Item?.Type == BackItemType.CONVEYOR)
            .ToList();
        foreach (var (item, index, position) in pieces)
        {
            if (item!.Index == -1 || _board.CanHoldElement(position + item.Direction))
                continue;
            foreach (var other in pieces)
            {
                if (other.Item!.Index == item.Index && other.Position != position && !IsMiddleConveyorPiece(other.Position))
                    _conveyorsTeleportDirections[index] = other.Position - position;
            }
        }
    }

    /// <summary>Whether another piece leads here.</summary>
    private bool IsMiddleConveyorPiece(IntVector2 position) => position.SidePositions().Any(neighbour =>
        _board.Contains(neighbour)
        && BackItemAt(IndexOf(neighbour)) is { Type: BackItemType.CONVEYOR } piece
        && neighbour + piece.Direction == position);
}
