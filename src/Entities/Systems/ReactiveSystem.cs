namespace Entities;

/// <summary>Works on the entities of one context that changed since the last run.</summary>
public abstract class ReactiveSystem<TEntity> : ReactiveSystemBase<TEntity> where TEntity : Entity, new()
{
    protected ReactiveSystem(Context<TEntity> context)
    {
        Collectors = [GetTrigger(context)];
    }

    /// <summary>Which changes to collect. Called by the base constructor, before the system's own constructor has run.</summary>
    protected abstract Collector<TEntity> GetTrigger(Context<TEntity> context);
}

/// <summary>
/// Works on entities of several contexts that changed since the last run. <typeparamref name="TEntity"/> is an interface
/// that all of them have.
/// </summary>
public abstract class MultiReactiveSystem<TEntity, TContexts> : ReactiveSystemBase<TEntity>
    where TEntity : class, IEntity where TContexts : IContexts
{
    protected MultiReactiveSystem(TContexts contexts)
    {
        Collectors = GetTrigger(contexts);
    }

    /// <summary>Which changes to collect. Called by the base constructor, before the system's own constructor has run.</summary>
    protected abstract ICollector[] GetTrigger(TContexts contexts);
}

public abstract class ReactiveSystemBase<TEntity> : IReactiveSystem where TEntity : class, IEntity
{
    private readonly EntitySet<TEntity> _collected = new();
    private readonly List<TEntity> _accepted = [];

    private protected ICollector[] Collectors { private get; init; } = [];

    public virtual void Activate()
    {
        foreach (var collector in Collectors)
            collector.Activate();
    }

    public virtual void Deactivate()
    {
        foreach (var collector in Collectors)
            collector.Deactivate();
    }

    public virtual void Clear()
    {
        foreach (var collector in Collectors)
            collector.Clear();
    }

    /// <summary>Hands the collected entities that still pass the filter to the system. What it changes itself is collected for the next run.</summary>
    public virtual void Execute()
    {
        foreach (var collector in Collectors)
            if (collector.Count > 0)
                collector.MoveTo(_collected);
        if (_collected.Count == 0)
            return;

        try
        {
            foreach (var entity in _collected)
                if (Filter(entity))
                    _accepted.Add(entity);
            if (_accepted.Count > 0)
                Execute(_accepted);
        }
        finally
        {
            _collected.Clear();
            _accepted.Clear();
        }
    }

    /// <summary>Whether the entity still matters. It may have lost its components or its life since it was collected.</summary>
    protected abstract bool Filter(TEntity entity);

    /// <param name="entities">At least one entity, each once. The list is used again after the call.</param>
    protected abstract void Execute(List<TEntity> entities);
}
