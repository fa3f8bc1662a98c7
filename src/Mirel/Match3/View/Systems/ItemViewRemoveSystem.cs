namespace Match3.ECS.Systems;

/// <summary>Gives back the views of what is gone, and all of them at the end of the run.</summary>
public sealed class ItemViewRemoveSystem(Contexts contexts, IMatch3ViewFactory viewFactory, IFallingMover fallingMover, IRegularMover regularMover)
    : SafeMultiReactiveSystem<IViewEntity>(contexts), ITearDownSystem
{
    private readonly Contexts _contexts = contexts;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.Destroyed.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Destroyed.Added()),
        contexts.itemStates.CreateCollector(ItemStatesMatcher.Destroyed.Added()),
    ];

    protected override bool Filter(IViewEntity entity) => entity.hasView;

    protected override void SafeExecute(List<IViewEntity> entities)
    {
        foreach (var entity in entities)
            RemoveView(entity);
    }

    public void TearDown()
    {
        foreach (var entity in _contexts.items.GetGroup(ItemsMatcher.View))
            RemoveView(entity);
        foreach (var entity in _contexts.frontItems.GetGroup(FrontItemsMatcher.View))
            RemoveView(entity);
        foreach (var entity in _contexts.backItems.GetGroup(BackItemsMatcher.View))
            RemoveView(entity);
        foreach (var entity in _contexts.itemStates.GetGroup(ItemStatesMatcher.View))
            RemoveView(entity);
    }

    private void RemoveView(IViewEntity entity)
    {
        if (entity.view.SceneObject.Alive() is { } view)
        {
            view.Get<IEntityView>()?.DisconnectEntity();
            Tween.Cancel(view);
            var placement = view.Get<IItemPlacement>();
            if (entity is ItemsEntity or FrontItemsEntity)
                regularMover.Reset(placement);
            if (entity is ItemsEntity)
                fallingMover.Reset(placement);
            viewFactory.TryStoreView(view);
        }
        entity.RemoveView();
    }
}
