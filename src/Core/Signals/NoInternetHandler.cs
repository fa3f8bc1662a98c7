namespace Kernova.Signals;

public interface INoInternetSignalHandler
{
    bool CanHandle(NoInternetSignal signal);

    void OnNoInternetSignal(NoInternetSignal signal);
}

/// <summary>Gives the notice to the first handler that accepts it, in the order in which they were registered.</summary>
public sealed class NoInternetHandler
{
    public NoInternetHandler(IEnumerable<INoInternetSignalHandler> handlers, SignalBus signalBus)
    {
        INoInternetSignalHandler[] inOrder = [.. handlers];
        signalBus.Subscribe<NoInternetSignal>(signal => Array.Find(inOrder, handler => handler.CanHandle(signal))?.OnNoInternetSignal(signal));
    }
}
