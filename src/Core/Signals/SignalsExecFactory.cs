using System.Collections;

namespace Kernova.Signals;

/// <summary>Signals by name, created on first demand.</summary>
public class SignalsExecFactory<T> : IEnumerable<T> where T : BaseSignal, new()
{
    private readonly Dictionary<string, T> _signals = [];

    public T GetSignal(string key)
    {
        if (!_signals.TryGetValue(key, out var signal))
            _signals[key] = signal = new T();
        return signal;
    }

    /// <summary>Null when nobody has ever asked for it.</summary>
    public T? Find(ReadOnlySpan<char> key) => _signals.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var signal) ? signal : null;

    public bool IsSignalExist(string? key) => key.IsFilled() && _signals.ContainsKey(key);

    /// <summary>Hands over the signal, if anyone ever asked for it; the action dispatches it.</summary>
    public void Dispatch(string? signalName, Action<T> callAction)
    {
        if (signalName.IsFilled() && _signals.TryGetValue(signalName, out var signal))
            callAction(signal);
    }

    public IEnumerator<T> GetEnumerator() => _signals.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
