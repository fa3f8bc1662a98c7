namespace Match3.ECS.Systems;

/// <summary>
/// Makes a booster of the gem on which one has landed. When that gem has gone meanwhile, another one takes its place, or the gap that
/// it has left: nobody loses a booster that was paid for. While every gem is busy, the booster waits for the board to come to rest.
/// What held the gem holds the booster.
/// </summary>
public sealed class SpawnInjectedBoostersSystem(Contexts contexts, IRandomProvider random) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.BoosterInjection, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasBoosterInjection: true, hasPosition: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var injection in entities)
        {
            var gem = FindGem(injection.position.Value);
            if (gem is null ? !_contexts.IsBoardCalmed() : IsComingFree(gem))
                injection.StartDelay(1);
            else
                Land(injection, gem);
        }
    }

    private ItemsEntity? FindGem(IntVector2 cell) =>
        _items.GetItemIn(cell) is { isGem: true, isMatched: false, hasDestroying: false } gem
            ? gem
            : _items.GetRandomFreeGem(random);

    /// <summary>What held it has been broken, and frees it, not a booster that takes its place in the same tick.</summary>
    private bool IsComingFree(ItemsEntity gem) =>
        _frontItems.GetItemIn(gem.position.Value, static cover => cover is { hasLives: true, lives.Value: < 1 }) is not null;

    private void Land(ReactionsEntity injection, ItemsEntity? gem)
    {
        var (cell, type) = (injection.position.Value, injection.boosterInjection.Type);
        injection.Destroy();
        gem ??= _items.GetItemIn(cell);
        var booster = gem is null ? _items.CreateBooster(cell, type) : _items.RebornToBooster(gem, type);
        booster.isInjectedBooster = true;
        if (gem is not null)
            Hold(booster, gem);
        // A move that was found before may have needed that gem. After a shuffle the board is searched anyway.
        if (_contexts.state.moveAvailability.State != MoveCheckState.NeedShuffle)
            _contexts.state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
    }

    private void Hold(ItemsEntity booster, ItemsEntity gem)
    {
        var cell = booster.position.Value;
        if (gem.hasIced && _itemStates.GetEntitiesWithIced(gem.iced.Id).First is { } ice)
        {
            gem.RemoveIced();
            booster.FreezeIn(ice);
        }
        if (_frontItems.GetItemIn(cell, static cover => cover.isChain) is not null)
            booster.SetPinned(true);
        if (_frontItems.IsCovered(cell))
            booster.IsCoverLocked = true;
    }
}
