using Entities;
using Match3.ECS.Extensions;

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
        foreach (var matchCell in entities)
            HandleMatchDirect(matchCell);
        HandleMatchedSides();
        _gemPositionsMatched.Clear();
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
        if (TryHitIceOn(item) || TryHitChainAt(pos))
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

    private bool TryHitChainAt(IntVector2 pos)
    {
        if (_frontItems.GetItemIn(pos, static item => item.isChain) is not { } chain)
            return false;
        chain.DecreaseLives(1);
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
            if (backItem.isSludge || backItem.isFog)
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
        if (_frontItems.GetItemIn(pos, static item => item.hasGates) is not null)
            return;
        if (_items.GetItemIn(pos) is { isLocked: false, isCovered: false, hasIced: false } item)
        {
            if (item.hasBarrel || item.isCoin || item is { hasEmptyBooster: true, hasMoving: false })
                item.DecreaseLives(hits);
            else if (item is { hasCauldronIngredient: true, hasMoving: false })
                item.AddHit(hits);
        }
        _frontItems.GetItemIn(pos, static cover => cover.isBox || cover.isSpiritFrame || cover.isAmber)?.DecreaseLives(hits);
        if (_frontItems.GetItemIn(pos, static cover => cover.isDarkness) is { hasDestroying: false } darkness)
            darkness.StartDestroy(settings.DestroyTicks);
        if (_frontItems.GetItemIn(pos, static cover => cover is { hasCoffer: true, hasDelay: false }) is { } coffer)
        {
            coffer.AddHit();
            coffer.StartDelay(settings.ChestHitTicks);
        }
    }
}
