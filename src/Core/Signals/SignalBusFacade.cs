namespace Kernova.Signals;

/// <summary>The signal bus for code that the container does not create.</summary>
public sealed class SignalBusFacade(SignalBus signalBus) : Inst<SignalBusFacade>
{
    private readonly SignalBus _signalBus = signalBus;

    public static void Fire<T>(T signal) where T : notnull => Instance._signalBus.Fire(signal);

    public static void Subscribe<T>(Action<T> callback) where T : notnull => Instance._signalBus.Subscribe(callback);

    public static void Unsubscribe<T>(Action<T> callback) where T : notnull => Instance._signalBus.Unsubscribe(callback);
}
