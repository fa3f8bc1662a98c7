using Match3.ECS.Spawn;
using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>A broken barrel sets free what it holds. In bonus time only boosters come out.</summary>
public sealed class DestroyBarrelSystem(Contexts contexts, RandomGemSpawner spawner, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Barrel, ItemsMatcher.Destroying).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasBarrel: true, hasDestroying: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var barrel in entities)
        {
            if (CanSpawn(barrel.barrel.SpawnType))
                TrySpawn(barrel.position.Value, barrel.barrel.SpawnType, barrel.barrel.SpawnIndex);
        }
    }

    private bool CanSpawn(MidItemType type) =>
        type != MidItemType.NONE && (!_state.hasBonusTime || BoosterKind.TypeOf(type) != BoosterType.Undefined);

    private void TrySpawn(IntVector2 cell, MidItemType type, int index)
    {
        if (Create(cell, type, index) is not { } item)
        {
            Log.Error($"Can't spawn item of type {type} at {cell}");
            return;
        }
        if (_state.hasBonusTime)
            item.isFallBlocked = true;
        // It arrives after the barrel has gone, and can then be matched like one that has fallen.
        if (item.isGem)
            item.MoveTo(cell, settings.DestroyTicks + 1);
        if (_items.HasIngredientIn(cell))
            item.StartDestroy(settings.DestroyTicks);
    }

    private ItemsEntity? Create(IntVector2 cell, MidItemType type, int index) => type switch
    {
        MidItemType.GEM when RandomGemSpawner.IsRandomGem(type, index) => spawner.CreateRandomGemAt(cell),
        MidItemType.GEM => _items.CreateGem(cell, (ElementColor)index),
        MidItemType.GATE_KEY => _items.CreateGateKey(cell, (ElementColor)index),
        MidItemType.EMPTY_SPECIAL => _items.CreateEmptyBooster(cell, (MidItemType)index),
        MidItemType.COIN => _items.CreateCoin(cell, index),
        _ => BoosterKind.TypeOf(type) is var booster and not BoosterType.Undefined ? _items.CreateBooster(cell, booster) : null,
    };
}
