using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Items under a cover or in ice are smaller, so that what holds them shows around them.</summary>
public sealed class ScaleItemOnCoverSystem(Contexts contexts, M3ViewHabits viewHabits) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly M3ViewHabits.CoveredItemsScaleFactors _factors = viewHabits.CoveredItemsScaleFactor;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Covered, ItemsMatcher.Iced).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasView: true, hasPosition: true }
        && (entity.hasIced || _frontItems.GetItemIn(entity.position.Value)?.Kind is { IsShell: true });

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            if (item.view.SceneObject.Alive() is not { } view)
                continue;
            float factor = item switch
            {
                { hasIced: true, IsBomb: true } => _factors.IcedBomb,
                { hasIced: true, IsRainbow: true } => _factors.IcedRainbow,
                { IsBomb: true } => _factors.Bomb,
                _ => _factors.Default,
            };
            ItemStretchable.TryScaleCoveredItem(view, factor);
            // The ice itself keeps its size.
            if (item.hasIced && _itemStates.GetEntitiesWithIced(item.iced.Id).First is { hasView: true } ice && ice.view.SceneObject.Alive() is { } iceView)
                iceView.LocalScale *= new Vector3(1 / factor);
        }
    }
}
