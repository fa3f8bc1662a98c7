namespace Match3.ECS.Systems;

/// <summary>A coin from a coffer takes the place of the gem on which it lands.</summary>
public sealed class CofferDropFinishSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => CofferDropStartSystem.CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => entity is { hasCofferDrop: true, hasDelay: false, cofferDrop.IsStarted: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var drop in entities)
        {
            var cell = drop.position.Value;
            if (IsNeededAt(cell))
            {
                drop.StartDelay(1);
                continue;
            }
            drop.isDestroyed = true;
            Land(cell, drop.cofferDrop.CoinLives);
        }
    }

    /// <summary>A swap or a match that waits for others would wait for this gem for ever, and a booster would appear on top of the coin.</summary>
    private bool IsNeededAt(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is { hasDestroying: false } and ({ isMatched: true } or { hasSwapping: true }))
            return true;
        foreach (var reaction in _reactions.GetEntitiesWithPosition(cell))
        {
            if (reaction.hasBoosterSpawn)
                return true;
        }
        return false;
    }

    private void Land(IntVector2 cell, int lives)
    {
        var hit = _items.GetItemIn(cell);
        var coin = _items.CreateCoin(cell, lives);
        if (hit is null)
            return;
        if (hit.hasCauldronIngredient)
        {
            coin.StartDestroy(1);
            return;
        }
        // What it was doesn't count as collected.
        hit.isGem = false;
        hit.isGateKey = false;
        if (!hit.hasDestroying)
            hit.StartDestroy(1);
    }
}
