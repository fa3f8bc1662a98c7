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
        int index = Array.FindIndex(ListenersComponentsLookup.componentTypes, static type => type.IsAssignableTo(typeof(IListenerComponent<TListener>)));
        var component = (IListenerComponent<TListener>)entity.CreateComponent(index);
        component.Target = listener;
        entity.AddComponent(index, component);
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
}
