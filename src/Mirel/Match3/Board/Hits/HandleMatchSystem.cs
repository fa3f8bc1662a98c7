namespace Match3.ECS.Systems;

/// <summary>Applies completed matches: to the layers of the matched cells, then to blockers beside them.</summary>
public sealed class HandleMatchSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;

    /// <summary>The cells whose gems go, each with its match.</summary>
    private readonly Dictionary<IntVector2, int> _gemPositionsMatched = [];

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.MatchCell, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasPosition: true, hasMatchCell: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        _gemPositionsMatched.Clear();
        foreach (var matchCell in entities)
            HandleMatchDirect(matchCell);
        HandleMatchedSides();
    }

    private void HandleMatchDirect(ReactionsEntity matchCell)
    {
        var pos = matchCell.position.Value;
        if (_gemPositionsMatched.ContainsKey(pos))
            return;
        if (_items.GetItemIn(pos) is not { } item)
        {
            Log.Error($"No item on match position: {pos}!");
            return;
        }
        if (TryHitIceOn(item) || TryHitCoverAt(pos))
        {
            HandleMatchByGem(item, hit: false);
            return;
        }
        HandleMatchByGem(item, hit: true);
        _gemPositionsMatched.Add(pos, matchCell.matchCell.MatchId);
        HitBackItemsAt(pos);
    }

    private bool TryHitIceOn(ItemsEntity item)
    {
        if (!item.hasIced)
            return false;
        if (_itemStates.GetEntitiesWithIced(item.iced.Id).First is not { } ice)
        {
            Log.Error($"Cannot find iced state for item {item}");
            return false;
        }
        if (ice.isDestroyed || ice.hasDestroying)
            return false;
        ice.DecreaseLives(1);
        item.MoveTo(item.position.Value, settings.DestroyTicks);
        return true;
    }

    private bool TryHitCoverAt(IntVector2 pos)
    {
        if (_frontItems.GetItemIn(pos, static cover => cover.Kind is { LetsMatch: true }) is not { } cover)
            return false;
        cover.DecreaseLives(1);
        return true;
    }

    private void HandleMatchByGem(ItemsEntity gem, bool hit)
    {
        if (!gem.IsMatchLocked)
            return;
        if (hit)
            gem.StartDestroy(settings.DestroyTicks);
        else
            gem.IsMatchLocked = false;
    }

    private void HitBackItemsAt(IntVector2 pos)
    {
        foreach (var backItem in _backItems.GetItemsIn(pos))
        {
            if (backItem.Kind is { IsHitByMatch: true })
                backItem.DecreaseLives(1);
        }
    }

    /// <summary>What lies beside several matches takes a hit from each.</summary>
    private void HandleMatchedSides()
    {
        var hits = new Dictionary<IntVector2, int>();
        foreach (var match in _gemPositionsMatched.GroupBy(static cell => cell.Value, static cell => cell.Key))
        {
            foreach (var side in match.SelectMany(static cell => cell.SidePositions()).Distinct())
            {
                if (!_gemPositionsMatched.ContainsKey(side))
                    hits[side] = hits.GetValueOrDefault(side) + 1;
            }
        }
        foreach (var (pos, count) in hits)
            HandleMatchSide(pos, count);
    }

    private void HandleMatchSide(IntVector2 pos, int hits)
    {
        if (_frontItems.GetItemIn(pos, static cover => cover.Kind is { ShieldsCell: true }) is not null)
            return;
        if (_items.GetItemIn(pos) is { isLocked: false, isCovered: false, hasIced: false } item)
            item.Kind?.MatchBeside(item, hits);
        foreach (var cover in _frontItems.GetItemsIn(pos))
            cover.Kind?.MatchBeside(cover, hits, settings);
    }
}
