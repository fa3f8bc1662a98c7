namespace Match3.ECS.Systems;

/// <summary>A system over one context whose faults are reported while the game goes on.</summary>
public abstract class SafeReactiveSystem<TEntity>(Context<TEntity> context) : ReactiveSystem<TEntity>(context)
    where TEntity : Entity, new()
{
    public string SystemTrackInfo() => GetType().Name;

    protected sealed override void Execute(List<TEntity> entities)
    {
        try
        {
            SafeExecute(entities);
        }
        catch (Exception e)
        {
            TrackToBugSnag(e);
        }
    }

    /// <summary>The system's work on the entities that changed since its last run and pass the filter.</summary>
    protected abstract void SafeExecute(List<TEntity> entities);

    protected void TrackToBugSnag(Exception exception) => BoardReports.Send(GetType(), SystemTrackInfo(), exception);

    /// <summary>Reports data that doesn't fit and is passed over.</summary>
    protected void TrackToBugSnag(string message) => BoardReports.Send(GetType(), message);
}

/// <summary>A system over several contexts whose faults are reported while the game goes on.</summary>
public abstract class SafeMultiReactiveSystem<TEntity>(Contexts contexts) : MultiReactiveSystem<TEntity, Contexts>(contexts)
    where TEntity : class, IEntity
{
    public string SystemTrackInfo() => GetType().Name;

    protected sealed override void Execute(List<TEntity> entities)
    {
        try
        {
            SafeExecute(entities);
        }
        catch (Exception e)
        {
            TrackToBugSnag(e);
        }
    }

    /// <summary>The system's work on the entities that changed since its last run and pass the filter.</summary>
    protected abstract void SafeExecute(List<TEntity> entities);

    protected void TrackToBugSnag(Exception exception) => BoardReports.Send(GetType(), SystemTrackInfo(), exception);
}
