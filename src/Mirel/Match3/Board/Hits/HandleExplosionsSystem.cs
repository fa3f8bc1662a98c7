using Entities;
using Match3.ECS.Components.Items;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>Applies explosions to their cells, layer by layer: what covers a cell takes the blow for what lies below.</summary>
public sealed class HandleExplosionsSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private const int SludgerStun = 3;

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
        _rainbowGemSideHits.Clear();
    }

    private void HandleDirectExplosion(IntVector2 pos, DestructionSource exploder)
    {
        if (_cellStates.IsExplosionBlocked(pos) || _frontItems.GetItemIn(pos, static item => item.hasGates) is not null)
            return;
        foreach (var frontItem in _frontItems.GetItemsIn(pos))
        {
            if (TryExplodeFrontItem(frontItem, exploder))
                return;
        }
        if (TryExplodeAmethystAt(pos))
            return;
        if (_items.GetItemIn(pos) is { hasDestroying: false } item && TryExplodeItem(item, exploder))
            return;
        foreach (var backItem in _backItems.GetItemsIn(pos))
        {
            if (backItem.isFog || backItem is { isSludge: true, hasStoned: false })
                Hit(backItem, exploder);
        }
    }

    /// <summary>Whether the explosion ends here.</summary>
    private bool TryExplodeFrontItem(FrontItemsEntity frontItem, DestructionSource exploder)
    {
        if (frontItem.isChain || frontItem.isBox || frontItem.isSpiritFrame)
        {
            Hit(frontItem, exploder);
            return true;
        }
        if (TryExplodeAmber(frontItem, exploder) || TryExplodeDarkness(frontItem) || TryExplodeMrSludger(frontItem))
            return true;
        TryExplodeCoffer(frontItem);
        return frontItem.hasLantern;
    }

    private bool TryExplodeAmber(FrontItemsEntity frontItem, DestructionSource exploder)
    {
        if (!frontItem.isAmber || frontItem.HasActiveResistance())
            return false;
        Hit(frontItem, exploder);
        frontItem.SetExtraResistance(settings.AmberWeakHitResistanceTicks);
        return true;
    }

    private bool TryExplodeDarkness(FrontItemsEntity frontItem)
    {
        if (frontItem is not { isDarkness: true, hasDestroying: false })
            return false;
        frontItem.StartDestroy(settings.DestroyTicks);
        return true;
    }

    private static bool TryExplodeMrSludger(FrontItemsEntity frontItem)
    {
        if (!frontItem.isMrSludger || frontItem is { hasStunned: true, stunned.Value: > 0 })
            return false;
        frontItem.ReplaceStunned(SludgerStun);
        return true;
    }

    private void TryExplodeCoffer(FrontItemsEntity frontItem)
    {
        if (frontItem is not { hasCoffer: true, hasDelay: false })
            return;
        frontItem.AddHit();
        frontItem.StartDelay(settings.ChestHitTicks);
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
    private bool TryExplodeItem(ItemsEntity item, DestructionSource exploder)
    {
        if (TryExplodeIceOn(item, exploder))
            return true;
        if (IsLiveItem(item) && item.IsExplodeLocked)
        {
            Hit(item, exploder);
            return true;
        }
        if (TryExplodeIngredient(item) || item.hasCauldron)
            return true;
        if ((item.isGem || item.isGateKey || item.hasBooster) && item.IsExplodeLocked)
        {
            item.StartDestroy(settings.DestroyTicks);
            if (item is { hasBooster: true, hasBoosterReadyToCollect: false })
                item.MarkAsReadyToCollectBooster();
            item.ReplaceDestroyedBy(exploder);
        }
        return false;
    }

    private bool TryExplodeIceOn(ItemsEntity item, DestructionSource exploder)
    {
        if (!item.hasIced || _itemStates.GetEntitiesWithIced(item.iced.Id).First is not { } ice)
            return false;
        Hit(ice, exploder);
        if (!item.hasMoving)
            item.AddMoving(ComponentExtensions.TickIn(1));
        return true;
    }

    private static bool TryExplodeIngredient(ItemsEntity item)
    {
        if (item is not { hasCauldronIngredient: true, hasMoving: false, hasStoned: false })
            return false;
        item.AddHit(1);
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
        {
            if (frontItem.isBox || frontItem.isSpiritFrame)
                Hit(frontItem, DestructionSource.Rainbow);
            TryExplodeAmber(frontItem, DestructionSource.Rainbow);
            TryExplodeDarkness(frontItem);
            TryExplodeCoffer(frontItem);
        }
        if (_items.GetItemIn(pos) is not { hasDestroying: false } item)
            return;
        if (IsLiveItem(item) && item is { isLocked: false, isCovered: false, hasIced: false })
            Hit(item, DestructionSource.Rainbow);
        TryExplodeIngredient(item);
    }

    private static bool IsLiveItem(ItemsEntity item) => item.hasBarrel || item.hasEmptyBooster || item.isCoin;

    private static void Hit<TEntity>(TEntity entity, DestructionSource exploder) where TEntity : ILives, IDestroyedBy
    {
        entity.DecreaseLives(1);
        entity.ReplaceDestroyedBy(exploder);
    }
}
