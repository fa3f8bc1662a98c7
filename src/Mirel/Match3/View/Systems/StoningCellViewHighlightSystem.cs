using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Ingredients and sludge show by themselves that they are stone.</summary>
public sealed class StoningCellViewHighlightSystem(Contexts contexts) : SafeMultiReactiveSystem<IStoneable>(contexts)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly Group<ReactionsEntity> _cells = contexts.reactions.GetGroup(
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.Position, ReactionsMatcher.View).NoneOf(ReactionsMatcher.EyeOff));

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.Stoned.AddedOrRemoved()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Stoned.AddedOrRemoved()),
    ];

    protected override bool Filter(IStoneable entity) => true;

    protected override void SafeExecute(List<IStoneable> entities)
    {
        foreach (var cell in _cells)
            cell.view.SceneObject.Alive()?.Get<StoningCellView>()?.SetHighlightVisible(!ShowsByItself(cell.position.Value));
    }

    private bool ShowsByItself(IntVector2 cell)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell))
        {
            if (item.hasCauldronIngredient)
                return true;
        }
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            if (ground.isSludge)
                return true;
        }
        return false;
    }
}
