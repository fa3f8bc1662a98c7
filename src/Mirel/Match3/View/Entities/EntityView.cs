namespace Match3.ECS.View;

/// <summary>
/// Shows one entity of the board. The same object shows many in turn, so connecting resets whatever an earlier life has left.
/// Views override the handlers to follow their entity; overrides of the connections call the base first.
/// </summary>
public abstract class EntityView<T> : Component, IEntityView where T : class, IEntity
{
    private readonly ComponentChanged _added;
    private readonly ComponentReplaced _replaced;
    private readonly ComponentChanged _removed;
    private ItemDepthSorting? _deptSort;

    protected EntityView()
    {
        _added = Added;
        _replaced = Replaced;
        _removed = Removed;
    }

    /// <summary>Null while nothing is shown.</summary>
    protected T? Entity { get; private set; }

    /// <summary>Null for views that never stretch.</summary>
    [AlwaysAlive]
    protected ItemStretchable? Stretchable => field = field.Alive() ?? Get<ItemStretchable>();

    public virtual void ConnectEntity(IEntity entity)
    {
        Entity = (T)entity;
        entity.ComponentAdded += _added;
        entity.ComponentReplaced += _replaced;
        entity.ComponentRemoved += _removed;
        Get<ConstrictionAnimator>()?.DestroyNow();
        ResetStretch();
        Owner.LocalScale = Vector3.One;
        Owner.LocalRotation = Quaternion.Identity;
        _deptSort ??= new ItemDepthSorting(Owner);
        _deptSort.ConnectEntity(entity);
    }

    public virtual void DisconnectEntity()
    {
        if (Entity is not { } entity)
            return;
        entity.ComponentAdded -= _added;
        entity.ComponentReplaced -= _replaced;
        entity.ComponentRemoved -= _removed;
        _deptSort!.DisconnectEntity();
        Entity = null;
    }

    public void ResetStretch() => Stretchable?.ResetStretch();

    protected virtual void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
    }

    protected virtual void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
    }

    protected virtual void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
    }

    protected override void OnDestroyed() => DisconnectEntity();

    // These events come from within a rule at work, which must not suffer from a view's fault.

    private void Added(IEntity entity, int index, IComponent component)
    {
        try
        {
            OnEntityComponentAdded(entity, index, component);
        }
        catch (Exception e)
        {
            Report(e);
        }
    }

    private void Replaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        try
        {
            OnEntityComponentReplaced(entity, index, previous, current);
        }
        catch (Exception e)
        {
            Report(e);
        }
    }

    private void Removed(IEntity entity, int index, IComponent component)
    {
        // An entity that ends loses all it had, one by one. That is nothing to show.
        if (!entity.IsEnabled)
            return;
        try
        {
            OnEntityComponentRemoved(entity, index, component);
        }
        catch (Exception e)
        {
            Report(e);
        }
    }

    private void Report(Exception exception) => BoardReports.Send(GetType(), Owner.Path, exception);
}
