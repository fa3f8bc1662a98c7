namespace Match3.ECS.Systems;

/// <summary>Each key that goes opens one lock of its colour, first those of the first gate.</summary>
public sealed class ProcessGateKeysSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly Group<FrontItemsEntity> _gates =
        contexts.frontItems.GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.Gates));

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.GateKey, ItemsMatcher.Destroyed).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { isGateKey: true, isDestroyed: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var keys in entities.GroupBy(static key => key.color.Value))
        {
            int left = keys.Count();
            foreach (var gate in _gates.GetEntities().Where(gate => gate.gates.Color == keys.Key).OrderBy(static gate => gate.gates.Index))
                left -= DoGateHits(gate, left);
        }
    }

    /// <summary>A gate that is opening already must not be touched: that would end it at once.</summary>
    private static int DoGateHits(FrontItemsEntity gate, int keys)
    {
        int hits = Math.Min(gate.lives.Value, keys);
        if (hits > 0)
            gate.DecreaseLives(hits);
        return hits;
    }
}
