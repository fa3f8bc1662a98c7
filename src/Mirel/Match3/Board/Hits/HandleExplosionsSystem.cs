using Match3.ECS.Components.Items;

namespace Match3.ECS.Systems;

/// <summary>Applies explosions to their cells, layer by layer: what covers a cell takes the blow for what lies below.</summary>
public sealed class HandleExplosionsSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly Group<FrontItemsEntity> _amethysts = contexts.frontItems.GetGroup(FrontItemsMatcher.Amethyst);
    private readonly List<IntVector2> _rainbowGemSideHits = [];

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => DestroyExplosionsSystem.CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => DestroyExplosionsSystem.IsReady(entity);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var explosion in entities)
        {
            var pos = explosion.position.Value;
            HandleDirectExplosion(pos, explosion.hasDestroyedBy ? explosion.destroyedBy.Value : DestructionSource.Undefined);
            UnlockItemsByExplosion(pos);
        }
        GetRainbowGemHits(entities);
        foreach (var side in _rainbowGemSideHits)
            HandleRainbowedSideExplosion(side);
    }

    private void HandleDirectExplosion(IntVector2 pos, DestructionSource exploder)
    {
        if (_cellStates.IsExplosionBlocked(pos) || _frontItems.GetItemIn(pos, static cover => cover.Kind is { ShieldsCell: true }) is not null)
            return;
        foreach (var frontItem in _frontItems.GetItemsIn(pos))
        {
            if (frontItem.Kind?.Explode(frontItem, exploder, settings) == true)
                return;
        }
        if (TryExplodeAmethystAt(pos))
            return;
        if (_items.GetItemIn(pos) is { hasDestroying: false } item && TryExplodeItem(item, exploder))
            return;
        foreach (var backItem in _backItems.GetItemsIn(pos))
        {
            if (backItem.Kind?.IsHitByExplosion(backItem) == true)
                backItem.TakeHit(exploder);
        }
    }

    private bool TryExplodeAmethystAt(IntVector2 pos)
    {
        foreach (var amethyst in _amethysts)
        {
            if (amethyst.hasDestroying || !amethyst.CoveredPositions().Contains(pos))
                continue;
            amethyst.StartDestroy(settings.AmethystDestroyTicks);
            foreach (var covered in amethyst.CoveredPositions())
                _cellStates.BlockExplosion(covered, settings.DestroyTicks);
            return true;
        }
        return false;
    }

    /// <summary>Whether the explosion ends here.</summary>
    private bool TryExplodeItem(ItemsEntity item, DestructionSource exploder) =>
        TryExplodeIceOn(item, exploder) || item.Kind?.Explode(item, exploder, settings) == true;

    private bool TryExplodeIceOn(ItemsEntity item, DestructionSource exploder)
    {
        if (!item.hasIced || _itemStates.GetEntitiesWithIced(item.iced.Id).First is not { } ice)
            return false;
        ice.TakeHit(exploder);
        if (!item.hasMoving)
            item.AddMoving(ComponentExtensions.TickIn(1));
        return true;
    }

    /// <summary>What the explosion has begun to destroy stays out of the player's reach.</summary>
    private void UnlockItemsByExplosion(IntVector2 pos)
    {
        if (_items.GetItemIn(pos) is { IsExplodeLocked: true, hasDestroying: false } item)
            item.IsExplodeLocked = false;
    }

    private void GetRainbowGemHits(List<ReactionsEntity> explosions)
    {
        _rainbowGemSideHits.Clear();
        foreach (var explosion in explosions)
        {
            if (!explosion.hasColor || !(explosion.hasRainbowTarget || explosion.isRainbowExplosionSource))
                continue;
            foreach (var side in explosion.position.Value.SidePositions())
            {
                if (!_rainbowGemSideHits.Contains(side))
                    _rainbowGemSideHits.Add(side);
            }
        }
    }

    private void HandleRainbowedSideExplosion(IntVector2 pos)
    {
        foreach (var frontItem in _frontItems.GetItemsIn(pos))
            frontItem.Kind?.ExplodeBeside(frontItem, DestructionSource.Rainbow, settings);
        if (_items.GetItemIn(pos) is { hasDestroying: false } item)
            item.Kind?.ExplodeBeside(item, DestructionSource.Rainbow, settings);
    }
}
