namespace Match3.ECS.Systems;

/// <summary>
/// Looks at items that have come to rest, and turns what forms a shape into a match. A match that earns a booster may begin
/// while one of its items still moves; with more of them on the way it waits.
/// </summary>
public sealed class MatchingStartSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items), IInitializeSystem, ITearDownSystem
{
    /// <param name="WaitingItem">The item whose match has to wait.</param>
    /// <param name="MovingItems">Those that it waits for.</param>
    private readonly record struct DelayedMatch(ItemsEntity WaitingItem, List<ItemsEntity> MovingItems);

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;
    private readonly List<IntVector2> _matchPositions = [];
    private readonly List<DelayedMatch> _delayedMatches = [];
    private readonly List<ItemsEntity> _awaitedItems = [];
    private bool _moveMadeInThisTick;

    public void Initialize() => TearDown();

    public void TearDown()
    {
        _delayedMatches.Clear();
        _awaitedItems.Clear();
    }

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Locked).Removed(), ItemsMatcher.Color.Added());

    protected override bool Filter(ItemsEntity entity) => !entity.hasMoving && entity.CanMatch();

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        _moveMadeInThisTick = false;
        foreach (var item in entities)
        {
            TryMatchWithItem(item);
            CheckDelayedPatterns(item);
            TryDelayMatch(item);
        }
    }

    private void TryMatchWithItem(ItemsEntity item)
    {
        _awaitedItems.Clear();
        var unit = new MatchUnit(item);
        if (!unit.CheckIfMatched())
            return;
        unit.FillMatchPositionsTo(_matchPositions);
        if (!_matchPositions.Contains(item.position.Value))
            return;
        var reward = unit.GetCurrentMatchReward();
        if (reward == BoosterType.Undefined ? HasMovingElementInMatch() : UpdateAwaitedItems() >= 2)
            return;

        var match = _reactions.CreateMatch(item.position.Value);
        CreateMatchCells(match);
        TrySpendMoveByMatch();
        TryAttachBoosterSpawn(match, reward, item);
    }

    private bool HasMovingElementInMatch()
    {
        foreach (var position in _matchPositions)
        {
            if (_items.GetItemIn(position) is { hasMoving: true })
                return true;
        }
        return false;
    }

    private int UpdateAwaitedItems()
    {
        foreach (var position in _matchPositions)
        {
            if (_items.GetItemIn(position) is { hasMoving: true } moving)
                _awaitedItems.Add(moving);
        }
        return _awaitedItems.Count;
    }

    private void CreateMatchCells(ReactionsEntity match)
    {
        foreach (var position in _matchPositions)
        {
            if (_items.GetItemIn(position) is not { hasColor: true } item)
                continue;
            item.IsMatchLocked = true;
            var cell = _reactions.CreateMatchCell(position, match.match.Id);
            if (item.hasMoving)
                cell.isWaitItemArrive = match.isWaitItemArrive = true;
        }
    }

    /// <summary>
    /// Only a swap costs a move, and only one however many matches it makes. A gem that lands beside the swapped one can begin its
    /// match, even before that has arrived.
    /// </summary>
    private void TrySpendMoveByMatch()
    {
        if (_moveMadeInThisTick || !HasSwappedItemInMatch())
            return;
        _moveMadeInThisTick = true;
        _state.CreatePlayerMove();
    }

    private bool HasSwappedItemInMatch()
    {
        foreach (var position in _matchPositions)
        {
            if (_items.GetItemIn(position) is { hasSwapping: true })
                return true;
        }
        return false;
    }

    private void TryAttachBoosterSpawn(ReactionsEntity match, BoosterType boosterType, ItemsEntity targetItem)
    {
        if (boosterType == BoosterType.Undefined)
            return;
        if (targetItem.isRebornToBoosterDisabled)
        {
            if (GetItemToReborn() is not { } other)
                return;
            match.ReplacePosition(other.position.Value);
        }
        match.AddBoosterSpawn(boosterType);
    }

    private ItemsEntity? GetItemToReborn()
    {
        foreach (var position in _matchPositions)
        {
            if (_items.GetItemIn(position) is { isRebornToBoosterDisabled: false } item)
                return item;
        }
        return null;
    }

    private void CheckDelayedPatterns(ItemsEntity item)
    {
        _delayedMatches.RemoveAll(match => match.WaitingItem == item);
        for (int i = 0; i < _delayedMatches.Count; i++)
        {
            var (waiting, movingItems) = _delayedMatches[i];
            if (waiting is not { hasPosition: true, isGem: true, hasColor: true, hasDestroying: false } || waiting is { hasMoving: true, isLocked: true })
            {
                // Where another match awaits it already, a second one would wait for ever; and what is going earns nothing more.
                _delayedMatches.RemoveAt(i--);
            }
            else if (movingItems.Contains(item))
            {
                _delayedMatches.RemoveAt(i);
                TryMatchWithItem(waiting);
                TryDelayMatch(waiting);
                return;
            }
        }
    }

    private void TryDelayMatch(ItemsEntity item)
    {
        if (_awaitedItems.Count >= 2)
            _delayedMatches.Add(new(item, [.. _awaitedItems]));
    }
}
