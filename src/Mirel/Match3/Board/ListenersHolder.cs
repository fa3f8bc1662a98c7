using Match3.ECS.Components.Listeners;

namespace Match3.ECS.Listeners;

/// <summary>The subscriptions of one owner to the board's events; disposing ends them all.</summary>
public sealed class ListenersHolder(ListenersContext listeners) : IDisposable
{
    private readonly List<ListenersEntity> _listenersEntities = [];

    public void Subscribe<TListener>(TListener listener) where TListener : IListener
    {
        var entity = listeners.CreateEntity();
        _listenersEntities.Add(entity);
        var component = (IListenerComponent<TListener>)entity.CreateComponent(SlotOf<TListener>.Index);
        component.Target = listener;
        entity.AddComponent(SlotOf<TListener>.Index, component);
    }

    public void Dispose()
    {
        foreach (var entity in _listenersEntities)
        {
            if (entity.IsEnabled)
                entity.Destroy();
        }
        _listenersEntities.Clear();
    }

    internal static class SlotOf<TListener>
    {
        public static readonly int Index = Array.FindIndex(
            ListenersComponentsLookup.componentTypes, static type => type.IsAssignableTo(typeof(IListenerComponent<TListener>)));
    }
}

public static class ListenersExtensions
{
    /// <summary>Tells an event to everybody who listens. Any of them may end subscriptions meanwhile, its own or those of others.</summary>
    public static void Tell<TListener>(this Group<ListenersEntity> listeners, Action<TListener> happened) where TListener : IListener
    {
        int slot = ListenersHolder.SlotOf<TListener>.Index;
        foreach (var entity in listeners)
        {
            if (entity.HasComponent(slot))
                happened(((IListenerComponent<TListener>)entity.GetComponent(slot)).Target);
        }
    }
}
