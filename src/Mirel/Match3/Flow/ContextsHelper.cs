namespace Match3.Infrastructure;

/// <summary>Fresh contexts for each run.</summary>
public static class ContextsHelper
{
    /// <summary>Ends all entities of the shared contexts and drops these. The next access makes new ones.</summary>
    public static void ResetContexts()
    {
        try
        {
            Contexts.sharedInstance.Reset();
        }
        finally
        {
            Contexts.sharedInstance = null;
        }
    }

    /// <summary>Ends them all. The list is empty then.</summary>
    public static void ClearEntities<TEntity>(List<TEntity> entities) where TEntity : IEntity
    {
        foreach (var entity in entities)
            entity.Destroy();
        entities.Clear();
    }

    /// <summary>Prepares as many entities and components as a board of this size needs, so that play allocates little.</summary>
    public static void WarmUpContexts(Contexts contexts, int movesCount, int rows, int columns)
    {
        int items = rows * (columns + 1) / 4;
        contexts.input.WarmUp(4);
        contexts.items.WarmUp(items);
        contexts.reactions.WarmUp(items);
        contexts.recording.WarmUp(movesCount + 15);
        contexts.cellStates.WarmUp(items);
        contexts.state.WarmUp(28);
    }
}
