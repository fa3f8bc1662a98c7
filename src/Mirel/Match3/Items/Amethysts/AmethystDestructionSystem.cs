namespace Match3.ECS.Systems;

/// <summary>A broken amethyst splits in two, and the halves fly to other places of the board, until the pieces are one cell large.</summary>
public sealed class AmethystDestructionSystem(Contexts contexts, IRandomProvider random)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems), IInitializeSystem
{
    private static readonly IntVector2 Horizontal = new(2, 1);
    private static readonly IntVector2 Vertical = new(1, 2);

    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly BoardContext _board = contexts.board;
    private readonly BackItemsContext _backItems = contexts.backItems;

    /// <summary>Where pieces can still land in this run.</summary>
    private bool[] _spawnPositions = [];

    public void Initialize() => _spawnPositions = new bool[_board.board.Width * _board.board.Height];

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Amethyst, FrontItemsMatcher.Destroying).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity is { isAmethyst: true, hasDestroying: true };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        CheckSpawnPositions();
        foreach (var amethyst in entities)
            TryDestructAmethyst(amethyst);
    }

    private void CheckSpawnPositions()
    {
        for (int x = 0; x < _board.board.Width; x++)
        {
            for (int y = 0; y < _board.board.Height; y++)
                SetCellUsability(new(x, y), CanSpawnInCell(x, y));
        }
    }

    private bool CanSpawnInCell(int x, int y)
    {
        var cell = new IntVector2(x, y);
        if (!_board.CanHoldElement(cell) || _cellStates.IsOccupied(cell) || _frontItems.GetItemIn(cell) is not null)
            return false;
        return _items.GetItemIn(cell) is null or { hasDestroying: true }
            or { hasIced: false } and ({ isGem: true } or { isGateKey: true } or { isCoin: true } or { hasBooster: true } or { hasEmptyBooster: true });
    }

    private void TryDestructAmethyst(FrontItemsEntity amethyst)
    {
        switch (amethyst.size.Value.x * amethyst.size.Value.y)
        {
            case 2:
                foreach (var cell in amethyst.CoveredPositions())
                    SpawnAmethystAt(RandomSinglePosition(cell), cell, IntVector2.One);
                break;
            case 4:
                SpawnHalf(amethyst.position.Value);
                SpawnHalf(amethyst.position.Value + IntVector2.Right);
                break;
        }
    }

    private void SpawnHalf(IntVector2 source)
    {
        var size = GetRandom1x2Size();
        var cell = RandomDoublePosition(source, ref size);
        SpawnAmethystAt(cell, source, size);
    }

    private IntVector2 GetRandom1x2Size() => random.Next(0, 2) == 1 ? Horizontal : Vertical;

    private IntVector2 RandomSinglePosition(IntVector2 defaultCell)
    {
        SetCellUsability(defaultCell, true);
        var free = new List<IntVector2>();
        for (int x = 0; x < _board.board.Width; x++)
        {
            for (int y = 0; y < _board.board.Height; y++)
            {
                if (IsCellUsable(x, y))
                    free.Add(new(x, y));
            }
        }
        var cell = free.Count > 0 ? free.GetValue(random) : defaultCell;
        SetCellUsability(cell, false);
        return cell;
    }

    /// <summary>Beside conveyors, since these carry single cells.</summary>
    /// <param name="size">Becomes vertical when the piece has to stay where it was: only so the two halves fit in there.</param>
    private IntVector2 RandomDoublePosition(IntVector2 defaultCell, ref IntVector2 size)
    {
        SetCellUsability(defaultCell, true);
        SetCellUsability(defaultCell + IntVector2.Up, true);
        var step = size == Vertical ? IntVector2.Up : IntVector2.Right;
        var free = new List<IntVector2>();
        for (int x = 0; x < _board.board.Width; x++)
        {
            for (int y = 1; y < _board.board.Height; y++)
            {
                var cell = new IntVector2(x, y);
                var other = cell + step;
                if (IsCellUsable(x, y) && IsCellUsable(other.x, other.y) && _board.IsPassableStep(cell, other) && !HasConveyor(cell) && !HasConveyor(other))
                    free.Add(cell);
            }
        }
        var anchor = defaultCell;
        if (free.Count > 0)
            anchor = free.GetValue(random);
        else
            (size, step) = (Vertical, IntVector2.Up);
        SetCellUsability(anchor, false);
        SetCellUsability(anchor + step, false);
        return anchor;
    }

    private void SpawnAmethystAt(IntVector2 cell, IntVector2 comeFrom, IntVector2 size) =>
        _frontItems.CreateAmethyst(cell, size).AddPreviousPosition(comeFrom);

    private bool HasConveyor(IntVector2 cell) => _backItems.GetItemsIn(cell).Any(static ground => ground.hasConveyor);

    private void SetCellUsability(IntVector2 cell, bool value)
    {
        if (_board.Contains(cell))
            _spawnPositions[cell.x + cell.y * _board.board.Width] = value;
    }

    private bool IsCellUsable(int x, int y) => _board.Contains(new(x, y)) && _spawnPositions[x + y * _board.board.Width];
}
