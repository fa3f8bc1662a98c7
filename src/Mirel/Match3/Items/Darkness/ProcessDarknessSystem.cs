namespace Match3.ECS.Systems;

/// <summary>Lets darkness swallow one cell beside it, gems first.</summary>
public sealed class ProcessDarknessSystem(Contexts contexts, IRandomProvider random, PortalsModel portals, FallingModel falling)
    : AfterCalmSystem(contexts, CalmWaiter.SludgerAndDarkness), IInitializeSystem
{
    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<FrontItemsEntity> _darkness = contexts.frontItems.GetGroup(FrontItemsMatcher.Darkness);
    private readonly List<IntVector2> _excludedPositions = [];
    private bool _canSpawnOnBooks;
    private StateEntity? _darknessTarget;

    public void Initialize()
    {
        _canSpawnOnBooks = _board.GetGroup(BoardMatcher.BookSpawner).Count > 0;
        _darknessTarget = _state.GetTarget(Target.MIST);
    }

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_input.IsBlockedBy(InputBlocker.Darkness))
            _input.Unblock(InputBlocker.Darkness);
        if (!_state.isDarknessExpansionNeeded)
            return;
        CacheExcludedPositions();
        ProcessDarkness();
    }

    private void CacheExcludedPositions()
    {
        _excludedPositions.Clear();
        foreach (var cover in _frontItems.Entities)
        {
            if (cover is { isDestroyed: false, hasDestroying: false })
                _excludedPositions.AddRange(cover.CoveredPositions());
        }
        foreach (var item in _items.Entities)
        {
            if (item is { isDestroyed: false, hasDestroying: false }
                && (item is { hasCauldron: true } or { hasCauldronIngredient: true } or { hasIced: true } or { hasBarrel: true } || IsLastBook(item)))
            {
                _excludedPositions.Add(item.position.Value);
            }
        }
    }

    /// <summary>Where no other can come, the level could not be won without it.</summary>
    private bool IsLastBook(ItemsEntity item) => item.isBook && !_canSpawnOnBooks;

    private void ProcessDarkness()
    {
        var cells = GetPrioritizedSpawnPositions([.. _darkness.Where(CanSpawnFrom).SelectMany(ExpansionPositions).Distinct().Where(CanSpawnTo)]);
        if (cells.Count == 0)
            return;
        var cell = cells.GetValue(random);
        SilentlySwallowItem(cell);
        SpawnDarkness(cell);
    }

    /// <summary>Gates hold it in.</summary>
    private bool CanSpawnFrom(FrontItemsEntity darkness) => _frontItems.GetItemIn(darkness.position.Value, static cover => cover.hasGates) is null;

    private bool CanSpawnTo(IntVector2 cell) => _board.CanHoldElement(cell) && !_excludedPositions.Contains(cell);

    private List<IntVector2> GetPrioritizedSpawnPositions(List<IntVector2> cells)
    {
        var best = Holding(static item => item.isGem || item.isGateKey || item.isCoin);
        if (best.Count == 0)
            best = Holding(static item => item.hasBooster);
        if (best.Count == 0)
            best = Holding(static item => item.isBook);
        return best.Count > 0 ? best : cells;

        List<IntVector2> Holding(Func<ItemsEntity, bool> condition) => cells.FindAll(cell => _items.GetItemIn(cell) is { } item && condition(item));
    }

    private IEnumerable<IntVector2> ExpansionPositions(FrontItemsEntity darkness)
    {
        var cell = darkness.position.Value;
        var gravity = (IntVector2)falling.GravityIn(cell);
        foreach (var direction in IntVector2.SideDirections)
        {
            if (direction == gravity && portals.HasPortalFrom(cell))
                yield return portals.PortalFrom(cell);
            else if (direction == -gravity && portals.HasReversePortalFrom(cell))
                yield return portals.ReversePortalFrom(cell);
            else if (_board.IsPassableStep(cell, cell + direction))
                yield return cell + direction;
        }
    }

    /// <summary>It counts for no target, boosters don't go off, and bottles don't fill.</summary>
    private void SilentlySwallowItem(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is not { } item)
            return;
        item.isGem = false;
        item.isGateKey = false;
        item.isBook = false;
        item.RemoveCoinSilently();
        if (item.hasBooster)
            item.RemoveBooster();
        if (item.hasEmptyBooster)
            item.RemoveEmptyBooster();
        item.isDestroyed = true;
    }

    private void SpawnDarkness(IntVector2 cell)
    {
        _frontItems.CreateDarkness(cell);
        if (_darknessTarget is { } target)
            _contexts.MissTarget(target);
    }
}
