using Match3.ECS.Components.State;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Clears the board of all but coins and boosters, and lets coins fall into the gaps.</summary>
public sealed class StartBonusTimeSystem(Contexts contexts, IRandomProvider random, IReadOnlyList<IElementBordersBuilder> borders, M3Settings settings)
    : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private static readonly MidItemType[] BoostersWithoutRainbow =
        [MidItemType.SPECIAL_ROCKET_ROW, MidItemType.SPECIAL_ROCKET_COLUMN, MidItemType.SPECIAL_BOMB, MidItemType.SPECIAL_FROG];

    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(
        StateMatcher.BonusTime.Added(), StateMatcher.AllOf(StateMatcher.BonusTime, StateMatcher.Delay).Removed());

    protected override bool Filter(StateEntity entity) => entity is { hasBonusTime: true, hasDelay: false, bonusTime.Phase: BonusTimePhase.Start };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        foreach (var border in borders)
            border.Reset();
        foreach (var cell in _contexts.cellStates.Entities)
            cell.isDestroyed = true;
        foreach (var backItem in _contexts.backItems.Entities)
            backItem.isDestroyed = true;
        foreach (var frontItem in _contexts.frontItems.Entities)
            frontItem.isDestroyed = true;
        foreach (var item in _items.Entities)
        {
            if (item is { isDestroyed: false, hasDestroying: false })
                ClearItem(item);
        }

        _state.ReplaceBonusTime(BonusTimePhase.CoinsFall);
        _state.isSpawnOnlyCoins = true;
        _state.WaitCalmingFor(CalmWaiter.BonusTimeCoinsFall);
        _state.bonusTimeEntity!.StartDelay(settings.BonusTimeCoinsFallTicks);
    }

    private void ClearItem(ItemsEntity item)
    {
        if (item.isCoin)
        {
            item.ReplaceLives(1);
            Uncover(item);
            item.isFallBlocked = false;
        }
        else if (item.hasBooster)
        {
            KeepBooster(item);
        }
        else
        {
            if (item.hasStoningEye)
                item.ReplaceStunned(1);
            ReplaceHeldRainbow(item);
            item.StartDestroy(settings.DestroyTicks);
        }
    }

    /// <summary>Bottles and barrels break now, and what they hold has to go off with the others.</summary>
    private void ReplaceHeldRainbow(ItemsEntity item)
    {
        if (item is { hasEmptyBooster: true, emptyBooster.Reborn: MidItemType.SPECIAL_RAINBOW })
            item.ReplaceEmptyBooster(BoostersWithoutRainbow.GetValue(random));
        else if (item is { hasBarrel: true, barrel.SpawnType: MidItemType.SPECIAL_RAINBOW })
            item.ReplaceBarrel(BoostersWithoutRainbow.GetValue(random), 0);
    }

    /// <summary>Boosters stay where they are until they go off. Rainbows would find no colours any more.</summary>
    private void KeepBooster(ItemsEntity booster)
    {
        if (booster.IsRainbow)
        {
            booster.RemoveBooster();
            booster = _items.RebornToRandomBoosterWithoutRainbow(booster, random);
        }
        Uncover(booster);
        booster.isSwapBlocked = true;
        booster.isFallBlocked = true;
        if (booster.hasStoned)
            booster.RemoveStoned();
    }

    private void Uncover(ItemsEntity item)
    {
        if (item.hasIced)
            _contexts.itemStates.GetEntitiesWithIced(item.iced.Id).First?.ReplaceLives(0);
        if (item.isCovered)
        {
            item.isCovered = false;
            item.isUncoveredFromBox = true;
        }
        item.isLocked = false;
    }
}
