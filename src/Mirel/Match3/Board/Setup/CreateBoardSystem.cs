namespace Match3.ECS.Systems;

/// <summary>Builds the bare board: cells, walls, portals and gravity.</summary>
public sealed class CreateBoardSystem(Contexts contexts, LevelConfig levelConfig, PortalsModel portals, FallingModel falling) : IInitializeSystem
{
    private readonly BoardContext _board = contexts.board;

    public void Initialize()
    {
        SetupBoard();
        CreateBoardCells();
        CreateWalls();
        falling.CalculateForBoard(_board);
    }

    private void SetupBoard() => _board.SetBoard(
        levelConfig.Column,
        levelConfig.Row,
        levelConfig.CollectibleMaxOnBoard,
        levelConfig.CoinsWeight,
        levelConfig.CoinsSpawnLives,
        GetCumulativeWeights(levelConfig.GateKeyWeight),
        [.. levelConfig.UsingColors.Select(color => (ElementColor)color)],
        GetCumulativeWeights(levelConfig.ColorWeight));

    private static int[] GetCumulativeWeights(List<int> weights)
    {
        int sum = 0;
        return [.. weights.Select(weight => sum += weight)];
    }

    private void CreateBoardCells()
    {
        foreach (var position in _board.AllPositions)
        {
            var tile = levelConfig.TileLayerData[position.x + position.y * levelConfig.Column];
            if (tile.Type != BoardCellType.NONE)
                CreateCell(position, tile);
        }
    }

    private void CreateCell(IntVector2 position, TileData tile)
    {
        var cell = _board.CreateEntity();
        cell.AddPosition(position);
        if (levelConfig.GravityLayerData.Find(gravity => gravity.Position == position) is { } gravity)
            cell.AddGravity(gravity.Direction);

        var background = levelConfig.BackgroundLayerData.ElementAtOrDefault(position.x + position.y * levelConfig.Column)?.Type;
        switch (tile.Type)
        {
            case BoardCellType.PASS_THROUGH:
                cell.isPassThrough = true;
                break;
            case BoardCellType.HAT:
                cell.isCell = true;
                cell.AddHatSpawner(tile.Index);
                break;
            default:
                cell.isCell = true;
                cell.isGenericSpawner = tile.Type is BoardCellType.SPAWN or BoardCellType.BOOK_SPAWN || background == BackItemType.EXTRA_SPAWN;
                cell.isBookSpawner = tile.Type == BoardCellType.BOOK_SPAWN;
                cell.isCoinSpawner = tile.Type == BoardCellType.COIN_SPAWN;
                cell.isBookCollector = tile.Type == BoardCellType.BOOK_TARGET;
                break;
        }
        cell.isPaintPink = background == BackItemType.PAINT_PINK;
        if (portals.HasPortalFrom(position))
            cell.AddPortalTo(portals.PortalFrom(position));
    }

    private void CreateWalls()
    {
        foreach (var wall in levelConfig.WallsLayerData)
            _board.CreateWall(wall.Position, wall.Orientation);
    }
}
