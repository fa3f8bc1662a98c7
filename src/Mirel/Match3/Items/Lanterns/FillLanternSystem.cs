namespace Match3.ECS.Systems;

/// <summary>Gems fly to the lanterns of their colour, to one after another. A full lantern goes when its last gem has arrived.</summary>
public sealed class FillLanternSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly Group<FrontItemsEntity> _lanterns =
        contexts.frontItems.GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.Lantern).NoneOf(FrontItemsMatcher.Destroying, FrontItemsMatcher.Destroyed));

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.Destroying).Added());

    protected override bool Filter(ItemsEntity entity) => true;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        if (_lanterns.Count == 0)
            return;
        var gems = entities.Where(static gem => gem.hasColor).GroupBy(static gem => gem.color.Value)
            .ToDictionary(static color => color.Key, static color => new Stack<ItemsEntity>(color));
        foreach (var lantern in _lanterns.GetEntities().OrderBy(static lantern => lantern.lantern.Order))
        {
            if (gems.TryGetValue(lantern.lantern.Color, out var wanted))
                Absorb(lantern, wanted);
        }
    }

    private void Absorb(FrontItemsEntity lantern, Stack<ItemsEntity> gems)
    {
        for (int absorbed = 1; gems.TryPop(out var gem); absorbed++)
        {
            lantern.AddHit();
            gem.AddFlyToLantern(lantern.position.Value);
            if (lantern.lives.Value > lantern.hits.Value)
                continue;
            StartDestroy(lantern, absorbed, gem);
            return;
        }
    }

    private void StartDestroy(FrontItemsEntity lantern, int absorbed, ItemsEntity lastGem)
    {
        int pause = absorbed < 2 ? settings.LanternDestroyDelayTicks : settings.LanternForceDestroyDelayTicks;
        lantern.StartDestroy((int)(lastGem.destroying.CompleteTick - Contexts.CurrentTick)
            + settings.LanternItemFlyDurationTicks + settings.GetLanternHitsUpdateDurationTicks(absorbed) + pause);
    }
}
