/*
 * Releases the item inside an ice entity when that ice gets Destroying. The two are found by their
 * common iced Id, and the item becomes swappable without waiting for the ice to be Destroyed. An
 * ice without an item is reported and skipped, so the others are still handled.
 */
namespace Match3.ECS.Systems;

/// <summary>Frees an item as soon as its ice begins to break.</summary>
public sealed class DestroyIceSystem(Contexts contexts) : SafeReactiveSystem<ItemStatesEntity>(contexts.itemStates)
{
    private readonly ItemsContext _items = contexts.items;

    protected override Collector<ItemStatesEntity> GetTrigger(Context<ItemStatesEntity> context) =>
        context.CreateCollector(ItemStatesMatcher.AllOf(ItemStatesMatcher.Iced, ItemStatesMatcher.Destroying).Added());

    protected override bool Filter(ItemStatesEntity entity) => entity.hasIced;

    protected override void SafeExecute(List<ItemStatesEntity> entities)
    {
        foreach (var ice in entities)
        {
            if (_items.GetEntitiesWithIced(ice.iced.Id).First is not { } item)
            {
                TrackToBugSnag($"Can't find iced item for {ice}");
                continue;
            }
            // Only the item loses the component; the ice entity keeps its Id.
            item.RemoveIced();
            item.isSwapBlocked = false;
            item.isRebornToBoosterDisabled = false;
        }
    }
}
