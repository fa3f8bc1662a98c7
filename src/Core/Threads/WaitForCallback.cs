namespace Kernova.Utils;

/// <summary>Holds a routine until a callback comes: <c>yield return new WaitForCallback(done => window.Close(done));</c></summary>
public sealed class WaitForCallback : IAwaited
{
    public WaitForCallback(Action<Action> callCallback) => callCallback(() => IsDone = true);

    public bool IsDone { get; private set; }

    public static implicit operator Wait(WaitForCallback callback) => Wait.Until(callback);
}
