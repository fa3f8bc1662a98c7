using System.Runtime.InteropServices;

namespace Match3.ECS.Systems;

/// <summary>
/// Lets items fall: straight along the gravity of their cell, through portals, and sideways where the straight way is
/// blocked. Every item takes at most one step of one cell in a run; the steps get quicker as it falls. Where gravity marks or
/// portals lead in a circle, it rests after a few rounds until something else happens on the board.
/// </summary>
public sealed class FallSystem(
    Contexts contexts, M3Settings settings, IRandomProvider random, FallingModel falling, PortalsModel portals, RandomProviderSpy? randomSpy)
    : SafeMultiReactiveSystem<IEntity>(contexts), IInitializeSystem
{
    private const float DiagonalStep = 1.4142135f;
    private const int MostVisits = 3;

    private readonly BoardContext _board = contexts.board;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly StateContext _state = contexts.state;
    private readonly Group<ItemsEntity> _placedItems = contexts.items.GetGroup(ItemsMatcher.Position);
    private readonly Group<CellStatesEntity> _occupations = contexts.cellStates.GetGroup(CellStatesMatcher.Occupied);

    /// <summary>How often each item has entered each cell since the last swap, hit or spawn.</summary>
    private readonly Dictionary<(ItemsEntity Item, IntVector2 Cell), int> _visits = [];

    /// <summary>Notes for the spy, one for each step begun.</summary>
    private readonly List<string> _fallenItems = [];

    private ExtrudedBoardTable<ItemsEntity> _cachedItems = null!;
    private ExtrudedBoardTable<long> _cachedItemsMoveOutTime = null!;
    private ExtrudedBoardTable<bool> _cachedLockedPositions = null!;
    private int[] _columnsOrder = [];
    private int _rows;
    private int _columns;
    private int _moveLoops;

    public void Initialize()
    {
        (_columns, _rows) = (_board.board.Width, _board.board.Height);
        _cachedItems = new(_columns, _rows);
        _cachedItemsMoveOutTime = new(_columns, _rows);
        _cachedLockedPositions = new(_columns, _rows);
        _columnsOrder = new int[_columns];
    }

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(
            ItemsMatcher.Spawned.Added(), ItemsMatcher.Moving.Removed(), ItemsMatcher.FallBlocked.Removed(),
            ItemsMatcher.Locked.Removed(), ItemsMatcher.Destroyed.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.cellStates.CreateCollector(CellStatesMatcher.Position.Removed()),
        contexts.state.CreateCollector(StateMatcher.GameplayStarted.Added()),
    ];

    protected override bool Filter(IEntity entity) => true;

    protected override void SafeExecute(List<IEntity> entities)
    {
        if (_placedItems.Count == 0)
            return;
        if (entities.Exists(IsSwapHitOrSpawn))
            _visits.Clear();
        RandomProviderSpy.BeginConcreteModule(nameof(FallSystem));
        FillOccupiedCellsCache();
        FillItemsCache();
        MakeFalling();
        ClearStoppedItems();
        RandomProviderSpy.EndConcreteModule();
        if (randomSpy is not null)
            TellSpy(randomSpy, entities);
    }

    private static bool IsSwapHitOrSpawn(IEntity change) =>
        change is ItemsEntity { hasSwapping: true } or ItemsEntity { isDestroyed: true } or ItemsEntity { isSpawned: true } or FrontItemsEntity or StateEntity;

    private void FillOccupiedCellsCache()
    {
        _cachedLockedPositions.Clear();
        foreach (var cell in _occupations)
        {
            if (!cell.isDestroyed)
                _cachedLockedPositions[cell.position.Value] = true;
        }
    }

    /// <summary>An item's cell is the one that it moves into.</summary>
    private void FillItemsCache()
    {
        _cachedItems.Clear();
        _cachedItemsMoveOutTime.Clear();
        foreach (var item in _placedItems)
        {
            var cell = item.position.Value;
            if (item.isDestroyed || cell.y < -1 || cell.y > _rows || _cachedItems[cell] is not null)
                continue;
            _cachedItems[cell] = item;
            if (item is { hasMoving: true, hasPreviousPosition: true })
                _cachedItemsMoveOutTime[item.previousPosition.Value] = item.moving.CompleteTick;
        }
    }

    private void MakeFalling()
    {
        for (int i = 0; i < _columns; i++)
            _columnsOrder[i] = i;
        while (FallOnce())
            _moveLoops++;
    }

    /// <summary>Whether anything has begun to move.</summary>
    private bool FallOnce()
    {
        bool moved = false;
        foreach (var cell in falling.DownflowBackward())
        {
            if (_cachedItems[cell] is { } item && CanItemFall(item) && TryFallOrTeleportItem(item, cell))
                moved = true;
        }
        MarkFallPaths();
        for (int y = 0; y < _rows; y++)
        {
            _columnsOrder.Shuffle(random);
            foreach (int x in _columnsOrder)
            {
                if (_cachedItems[x, y] is { } item && CanItemFall(item) && TryFallSideways(item, new(x, y)))
                    moved = true;
            }
        }
        return moved;
    }

    /// <summary>No item slides into a cell that another one is about to reach from above.</summary>
    private void MarkFallPaths()
    {
        foreach (var cell in falling.DownflowForward())
        {
            if (_cachedItems[cell] is { hasMoving: true })
                MarkFallPathAsLocked(cell);
        }
    }

    private bool TryFallSideways(ItemsEntity item, IntVector2 source)
    {
        int first = random.Next(0, 2);
        var sideWays = falling.SideWaysFrom(source);
        return TryFallItemTo(item, source, source + sideWays[first], isTeleporting: false)
            || TryFallItemTo(item, source, source + sideWays[1 - first], isTeleporting: false);
    }

    private bool CanItemFall(ItemsEntity item) =>
        item is { isCanFall: true, hasMoving: false, hasDestroying: false, isFallBlocked: false, isLocked: false }
        && _visits.GetValueOrDefault((item, item.position.Value)) < MostVisits;

    private bool TryFallOrTeleportItem(ItemsEntity item, IntVector2 source) => portals.HasPortalFrom(source)
        ? TryFallItemTo(item, source, portals.PortalFrom(source), isTeleporting: true)
        : TryFallItemTo(item, source, source + falling.GravityIn(source), isTeleporting: false);

    private bool TryFallItemTo(ItemsEntity item, IntVector2 source, IntVector2 target, bool isTeleporting)
    {
        if (!CanFallTo(source, target))
            return false;
        bool fell = FallItem(item, source, target, isTeleporting);
        MarkFallPathAsLocked(target);
        return fell;
    }

    private bool CanFallTo(IntVector2 from, IntVector2 to) =>
        falling.IsPointOnBoard(to)
        && falling.IsFallManeuverAvailable(from, to)
        && !IsLocked(to)
        && !(falling.IsPassThroughtCell(to) && IsLocked(to + falling.GravityIn(to)))
        && falling.CanFallToCell(to);

    private bool IsLocked(IntVector2 cell) => _cachedItems[cell] is not null || _cachedLockedPositions[cell];

    /// <summary>Refused while the item that left the target is still on its way out.</summary>
    private bool FallItem(ItemsEntity item, IntVector2 source, IntVector2 target, bool isTeleporting)
    {
        float fallen = item.hasFallDistance ? item.fallDistance.Value : settings.StartFallDistance;
        bool isStraight = isTeleporting || source.x == target.x || source.y == target.y;
        float distance = fallen + (isStraight ? 1 : DiagonalStep);
        int delay = falling.GetFlyTicks(fallen, distance);
        long end = _state.tick.Current + delay;
        if (end < _cachedItemsMoveOutTime[target])
        {
            _cachedLockedPositions[target] = true;
            return false;
        }

        item.isFalling = true;
        if (isTeleporting)
        {
            BoardSounds.Play(M3SoundEnum.Portal);
            item.ReplaceTeleporting(falling.GravityIn(source), falling.GravityIn(target));
        }
        item.ReplaceMoving(end);
        item.ReplaceFallDistance(distance);
        item.ReplacePreviousPosition(source);
        item.ReplacePosition(target);
        CollectionsMarshal.GetValueRefOrAddDefault(_visits, (item, target), out _)++;
        if (falling.IsPassThroughtCell(source))
        {
            var behind = source + falling.GravityIn(source);
            _cachedLockedPositions[behind] = true;
            _cellStates.OccupyDelayed(behind, delay);
        }
        _cachedItems[source] = null;
        _cachedItems[target] = item;
        _cachedItemsMoveOutTime[source] = end;
        if (randomSpy is not null)
            _fallenItems.Add($"{source}>>{(isStraight ? new IntVector2(0, 1) : target - source)}");
        return true;
    }

    private void MarkFallPathAsLocked(IntVector2 from)
    {
        var next = from;
        while (falling.TryFallDown(ref next) && CanFallTo(from, next))
        {
            _cachedLockedPositions[next] = true;
            from = next;
        }
    }

    /// <summary>Who did not take another step has landed.</summary>
    private void ClearStoppedItems()
    {
        for (int x = 0; x < _columns; x++)
        {
            for (int y = 0; y < _rows; y++)
            {
                if (_cachedItems[x, y] is not { hasMoving: false, isFalling: true } item)
                    continue;
                item.isFalling = false;
                if (item.hasFallDistance)
                    item.RemoveFallDistance();
            }
        }
    }

    private void TellSpy(RandomProviderSpy spy, List<IEntity> entities)
    {
        long tick = _state.tick.Current;
        if (entities.Any(static entity => entity is StateEntity { isGameplayStarted: true }))
            spy.AddMarker($"gameplay started: {tick}");
        else if (_moveLoops > 0)
            spy.AddMarker($" fallen ({tick}): {string.Join(", ", _fallenItems)}  by  {string.Concat(entities.Select(Describe))}");
        _fallenItems.Clear();
        _moveLoops = 0;
    }

    private static string Describe(IEntity entity) =>
        $"Entity_{entity.CreationIndex}({(entity is IPosition { hasPosition: true } placed ? $"pos{placed.position.Value}" : "")}); ";
}
