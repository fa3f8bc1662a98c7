namespace Events;

/// <summary>Waits once for one exact combination of event, item and location, joined by underscores.</summary>
public sealed class CallChecker : ICleanUpabble
{
    private CallSignal? _callSignal;
    private Action? _completeCallback;

    public void Init(string? call, Action completeCallback)
    {
        CleanUp();
        _completeCallback = completeCallback;
        if (!call.IsFilled())
            return;
        _callSignal = SignalsContext.GetCallSignalByKey(call);
        _callSignal.AddListener(HandleCall);
    }

    public void CleanUp()
    {
        _callSignal?.RemoveListener(HandleCall);
        _callSignal = null;
    }

    private void HandleCall()
    {
        CleanUp();
        _completeCallback?.Invoke();
    }
}
