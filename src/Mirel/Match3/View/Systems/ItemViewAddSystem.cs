using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Gives everything that lies in a cell its view.</summary>
public sealed class ItemViewAddSystem(Contexts contexts, M3ViewHabits viewHabits) : SafeMultiReactiveSystem<IViewable>(contexts)
{
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly StateContext _state = contexts.state;
    private readonly SceneObject _elements = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _factory = ViewFacade.ViewFactory;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.Position.Added(), ItemsMatcher.View.Removed(), ItemsMatcher.UncoveredFromBox.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Position.Added(), FrontItemsMatcher.View.Removed()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Position.Added(), BackItemsMatcher.View.Removed()),
    ];

    protected override bool Filter(IViewable entity) => entity is { hasView: false, isDestroyed: false } and IPosition { hasPosition: true };

    protected override void SafeExecute(List<IViewable> entities)
    {
        foreach (var entity in entities)
        {
            // One that can't be shown must not hide all others.
            try
            {
                AddView(entity, ((IPosition)entity).position.Value);
            }
            catch (Exception e)
            {
                TrackToBugSnag(e);
            }
        }
    }

    private void AddView(IViewable entity, IntVector2 cell)
    {
        var view = entity switch
        {
            // What lies in a box shows when the box is gone.
            ItemsEntity item when item.isCovered && _frontItems.GetItemIn(cell)?.Kind is { HidesItem: true } => null,
            ItemsEntity item => item.Kind?.MakeView(item, _factory),
            FrontItemsEntity cover => cover.Kind?.MakeView(cover, _factory),
            BackItemsEntity ground => ground.Kind?.MakeView(ground, _factory),
            _ => null,
        };
        if (view is null)
            return;
        Place(entity, cell, view);
        if (entity is not ItemsEntity placed)
            return;
        if (placed.hasIced)
            AddIce(placed.iced.Id, view);
        if (placed is { isSpawned: true, hasBooster: true })
            ItemStretchable.TryStretchByCurve(view, viewHabits.MatchEffect.GemAfterRebornScale, ScaleDims.XY);
        else if (placed is { isSpawned: false, isGem: true } && _state.isGameplayStarted)
            ItemStretchable.TryStretchByCurve(view, viewHabits.SpecialAppearFromCover, ScaleDims.XY); // painted, or out of a box
    }

    private void Place(IViewable entity, IntVector2 cell, SceneObject view)
    {
        view.SetParent(_elements);
        view.LocalPosition = ViewFacade.PositionToBoard(cell);
        EdgeMask.Uncover(view);
        entity.AddView(view);
        view.Get<IEntityView>()?.ConnectEntity(entity);
        if (view.Get<IImpulseSpring>() is { } spring)
        {
            spring.EnableImpulses();
            spring.ResetImpulse();
        }
        if (view.Get<IItemPlacement>() is null)
            view.Add<ItemPlacement>();
    }

    private void AddIce(int id, SceneObject itemView)
    {
        if (_itemStates.GetEntitiesWithIced(id).First is not { } state)
            return;
        if (state.hasView)
        {
            // Another item has taken the place of the one that was frozen.
            var former = state.view.SceneObject.Alive();
            former?.SetParent(itemView);
            former?.LocalScale = Vector3.One;
            return;
        }
        var ice = _factory.GetIce();
        ice.SetParent(itemView);
        state.AddView(ice);
        ice.Get<IEntityView>()?.ConnectEntity(state);
    }
}
