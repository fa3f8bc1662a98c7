using Match3.Elements;

namespace Match3.ECS;

/// <summary>What helps with each kind of target.</summary>
public sealed partial class TargetFinder
{
    private void FillItemsMap()
    {
        _getItemsMap.Clear();
        foreach (var kind in CoverKind.All.Where(static kind => kind.Target != Target.NONE))
            _getItemsMap[kind.Target] = (_, _) => Prefer(_frontItems.GetEntities(FrontItemsMatcher.AllOf(kind.TargetSlot)));
        foreach (var kind in ItemKind.All.Where(static kind => kind.Target != Target.NONE))
            _getItemsMap[kind.Target] = (_, _) => Prefer(_items.GetEntities(ItemsMatcher.AllOf(kind.TargetSlot)));
        _getItemsMap[Target.GEM] = FillTargetsListForGem;
        _getItemsMap[Target.BOOK] = FillTargetsListForCollectible;
        _getItemsMap[Target.MASK] = FillTargetsListForMasks;
        _getItemsMap[Target.COIN] = FillTargetsListForCoin;
        _getItemsMap[Target.LOTUS] = FillTargetsListForLotus;
        _getItemsMap[Target.ICE] = (_, _) => Prefer(_items.GetEntities(ItemsMatcher.Iced));
        _getItemsMap[Target.LANTERN] = (_, _) => Prefer(GetLanternGems());
        _getItemsMap[Target.SPIRIT] = (_, _) => Prefer(_frontItems.GetEntities(
            FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSpirit).NoneOf(FrontItemsMatcher.Destroyed, FrontItemsMatcher.Destroying)));
        _getItemsMap[Target.SLUDGE] = FillTargetsListForSludge;
        _getItemsMap[Target.CAULDRON] = (_, _) => Prefer(_items.GetEntities(
            ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient).NoneOf(ItemsMatcher.Moving)));
        _getItemsMap[Target.MIST] = (_, _) => Prefer(SkipExplodedDarknessPositions(_frontItems.GetEntities(FrontItemsMatcher.Darkness)));
        _getItemsMap[Target.GATE] = FillTargetsListForGates;
        _getItemsMap[Target.BOOSTER] = (_, _) => Prefer(GetBoosters(static booster => !booster.IsRainbow));
        _getItemsMap[Target.ROCKET] = (_, _) => Prefer(GetBoosters(static booster => booster.IsRocket));
        _getItemsMap[Target.BOMB] = (_, _) => Prefer(GetBoosters(static booster => booster.IsBomb));
        _getItemsMap[Target.FROG] = (_, _) => Prefer(GetBoosters(static booster => booster.IsFrog));

        // Rainbows and pairs of boosters are the player's own work.
        _getItemsMap[Target.RAINBOW] = static (_, _) => { };
        for (var pair = Target.RAINBOW_BOOSTER; pair <= Target.FROG_FROG; pair++)
            _getItemsMap[pair] = static (_, _) => { };
    }

    private void Prefer(IEnumerable<IPosition> items) => _targetsLists.AddWithHighPriority(items);

    private IEnumerable<ItemsEntity> GetBoosters(Func<ItemsEntity, bool> condition) => _items.GetEntities(ItemsMatcher.Booster).Where(condition);

    private void FillTargetsListForGem(StateEntity target, TargetChoiceParams choiceParams)
    {
        var gems = GetFreeOrThinlyCovered(_items.GetEntities(ItemsMatcher.Gem));
        if (!target.hasColor)
        {
            Prefer(gems);
            return;
        }
        var color = target.color.Value;
        Prefer(gems.Where(gem => gem.hasColor && gem.color.Value == color));
        if (color != ElementColor.Love)
            return;
        var pinkCells = _board.GetEntities(BoardMatcher.PaintPink).Select(static cell => cell.position.Value).ToHashSet();
        if (pinkCells.Count > 0)
        {
            Prefer(_frontItems.GetEntities(CoverKind.Matching(static kind => kind.CanBeCleared)).Where(cover => pinkCells.Contains(cover.position.Value)));
        }
    }

    private void FillTargetsListForCoin(StateEntity target, TargetChoiceParams choiceParams)
    {
        Prefer(GetFreeOrThinlyCovered(_items.GetEntities(ItemsMatcher.Coin)));
        Prefer(_frontItems.GetEntities(FrontItemsMatcher.Coffer));
    }

    private List<ItemsEntity> GetFreeOrThinlyCovered(ItemsEntity[] items)
    {
        var thinAmbersPositions = SkipExplodedThinAmberPositions(GetThinAmbers()).Select(static amber => amber.position.Value).ToHashSet();
        return [.. items.Where(item => !item.isLocked || thinAmbersPositions.Contains(item.position.Value))];
    }

    /// <summary>What keeps books from falling out.</summary>
    private void FillTargetsListForCollectible(StateEntity target, TargetChoiceParams choiceParams)
    {
        foreach (var book in _cachedItems)
        {
            if (book is not { isBook: true, isSwapBlocked: false, isFallBlocked: false })
                continue;
            var cell = book.position.Value;
            if (_falling.HasAvailableManeuver(cell, FallManeuver.Direct | FallManeuver.Teleport))
                AddBlockersUnder(cell, choiceParams.HasFlag(TargetChoiceParams.UseClosestUnderBook));
            else
                AddBlockersBeside(cell);
        }
    }

    private void AddBlockersUnder(IntVector2 cell, bool preferClosest)
    {
        while (_falling.TryFallDown(ref cell))
        {
            if (GetCollectibleBlockerAt(cell) is not { } blocker)
                continue;
            _targetsLists.AddWithLowPriority(blocker);
            if (preferClosest)
                _targetsLists.AddWithHighPriority(blocker);
            preferClosest = false;
        }
    }

    private void AddBlockersBeside(IntVector2 cell)
    {
        foreach (var side in _falling.GetAvailableSideFallPositions(cell))
        {
            if (GetCollectibleBlockerAt(side) is not { } blocker)
                continue;
            _targetsLists.AddWithHighPriority(blocker);
            _targetsLists.AddWithLowPriority(blocker);
        }
    }

    private IPosition? GetCollectibleBlockerAt(IntVector2 position) =>
        _items.GetItemIn(position) is { isLocked: false, isDestroyable: true } item
            ? item
            : _frontItems.GetItemIn(position, static cover => cover.IsDestroyableByHit);

    /// <summary>Masks that are nearly open first.</summary>
    private void FillTargetsListForMasks(StateEntity target, TargetChoiceParams choiceParams)
    {
        var fogs = GetReachableBackItems(_backItems.GetEntities(BackItemsMatcher.Fog)).ToList();
        foreach (var mask in _cachedMasks)
        {
            var over = new List<BackItemsEntity>();
            bool isNearlyOpen = false;
            foreach (var cell in mask.position.Value.CellsUpFrom(mask.size.Value))
            {
                var fog = fogs.Find(fog => fog.position.Value == cell);
                isNearlyOpen |= fog is null or { lives.Value: 1 };
                if (fog is not null)
                    over.Add(fog);
            }
            if (isNearlyOpen)
                Prefer(over);
        }
        if (_cachedMasks.Length > 0)
            _targetsLists.AddWithLowPriority(fogs.Where(static fog => fog is { isDestroyed: false, lives.Value: > 1 }));
    }

    private void FillTargetsListForLotus(StateEntity target, TargetChoiceParams choiceParams)
    {
        var thickAmbers = _frontItems.GetEntities(FrontItemsMatcher.Amber).Where(static amber => amber is { hasLives: true, lives.Value: > 1 }).ToList();
        var thickCells = thickAmbers.Select(static amber => amber.position.Value).ToHashSet();
        Prefer(SkipExplodedThinAmberPositions(_cachedItems.Where(static item => item.isLotus))
            .Where(lotus => !lotus.isDestroyed && !thickCells.Contains(lotus.position.Value)));
        _targetsLists.AddWithLowPriority(thickAmbers);
    }

    private void FillTargetsListForSludge(StateEntity target, TargetChoiceParams choiceParams)
    {
        Prefer(GetReachableBackItems(_backItems.GetEntities(BackItemsMatcher.Sludge)));
        Prefer(_frontItems.GetEntities(FrontItemsMatcher.MrSludger).Where(static sludger => !sludger.hasStunned || sludger.stunned.Value == 0));
    }

    /// <summary>Nothing but keys opens a gate.</summary>
    private void FillTargetsListForGates(StateEntity target, TargetChoiceParams choiceParams)
    {
        var colors = _frontItems.GetEntities(FrontItemsMatcher.GateMainPart)
            .Where(static gate => !gate.hasDestroying).Select(static gate => gate.gates.Color).ToHashSet();
        Prefer(_items.GetEntities(ItemsMatcher.GateKey).Where(key => colors.Contains(key.color.Value)));
    }

    /// <summary>Gems of the colours that the lanterns take in.</summary>
    private IEnumerable<ItemsEntity> GetLanternGems()
    {
        var colors = _frontItems.GetEntities(FrontItemsMatcher.Lantern).Select(static lantern => lantern.lantern.Color).ToHashSet();
        return colors.Count == 0 ? [] : _items.GetEntities(ItemsMatcher.Gem).Where(gem => gem.hasColor && colors.Contains(gem.color.Value));
    }

    /// <summary>Nothing reaches what lies under a cauldron.</summary>
    private IEnumerable<BackItemsEntity> GetReachableBackItems(IEnumerable<BackItemsEntity> backItems)
    {
        var cauldrons = _items.GetEntities(ItemsMatcher.AllOf(ItemsMatcher.Cauldron, ItemsMatcher.Position))
            .Select(static part => part.position.Value)
            .ToHashSet();
        return backItems.Where(item => item.hasPosition && !cauldrons.Contains(item.position.Value));
    }

    /// <summary>A frog that is exploding opens thin ambers beside it anyway.</summary>
    private IEnumerable<TEntity> SkipExplodedThinAmberPositions<TEntity>(IEnumerable<TEntity> entities) where TEntity : IPosition
    {
        _explodedThinAmber ??= GetCellsBesideExplodingFrogs(GetThinAmbers());
        return entities.Where(entity => !_explodedThinAmber.Contains(entity.position.Value));
    }

    private IEnumerable<TEntity> SkipExplodedDarknessPositions<TEntity>(IEnumerable<TEntity> entities) where TEntity : IPosition
    {
        _explodedMist ??= GetCellsBesideExplodingFrogs(_frontItems.GetEntities(FrontItemsMatcher.Darkness));
        return entities.Where(entity => !_explodedMist.Contains(entity.position.Value));
    }

    private HashSet<IntVector2> GetCellsBesideExplodingFrogs(IEnumerable<FrontItemsEntity> covers)
    {
        var sides = _items.GetEntities(ItemsMatcher.AllOf(ItemsMatcher.Booster).AnyOf(ItemsMatcher.Destroyed, ItemsMatcher.Destroying))
            .Where(static booster => booster.IsFrog).SelectMany(static frog => frog.position.Value.SidePositions()).ToHashSet();
        sides.IntersectWith(covers.Select(static cover => cover.position.Value));
        return sides;
    }

    private IEnumerable<FrontItemsEntity> GetThinAmbers() =>
        _frontItems.GetEntities(FrontItemsMatcher.AllOf(FrontItemsMatcher.Amber, FrontItemsMatcher.Position)).Where(IsThinAmber);

    private static bool IsThinAmber(FrontItemsEntity cover) => cover is { isAmber: true, hasLives: true, lives.Value: 1 };
}
