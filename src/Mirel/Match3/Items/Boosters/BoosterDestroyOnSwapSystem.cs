using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>A swapped booster goes off where it arrives; a rainbow goes for the colour of the item that it was swapped with.</summary>
public sealed class BoosterDestroyOnSwapSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private const int RainbowDestroyTicks = 3;

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.Swapping, ItemsMatcher.Moving).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasBooster: true, hasSwapping: true, hasMoving: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var booster in entities)
        {
            if (!booster.hasSwapping || _reactions.GetEntitiesWithSwap(booster.swapping.SwapId).First is not { } swap)
                continue;
            if (booster.isDestroyable)
                ActivateBooster(booster, swap);
            else if (booster.IsRainbow)
                ActivateRainbow(booster, swap);
        }
    }

    private void ActivateBooster(ItemsEntity booster, ReactionsEntity swap)
    {
        _items.CompleteSwap(swap);
        _state.CreatePlayerMove();
        booster.StartDestroy(1);
    }

    private void ActivateRainbow(ItemsEntity rainbow, ReactionsEntity swap)
    {
        var partner = _items.GetItemIn(swap.swap.TargetPosition);
        if (partner is { IsRainbow: true })
            partner = _items.GetItemIn(swap.position.Value);
        if (partner is null || partner.hasDestroying || !(partner.isGem || partner.isGateKey || partner.isCoin))
            return;
        _items.CompleteSwap(swap);
        _state.CreatePlayerMove();
        var target = partner.isCoin ? SpreadTarget.Coin : SpreadTarget.Gem;
        var spread = _reactions.CreateRainbowSpread(rainbow.position.Value, target, BoosterType.Undefined);
        if (partner.hasColor)
            spread.AddColor(partner.color.Value);
        rainbow.StartDestroy(RainbowDestroyTicks);
    }
}
