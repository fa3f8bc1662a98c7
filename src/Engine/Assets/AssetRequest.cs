namespace Engine;

/// <summary>An asset on its way. Routines can wait for it: <c>yield return Wait.Until(request)</c>.</summary>
public sealed class AssetRequest<T> : IAwaited where T : class
{
    private readonly Action<T?>? _whenDone;

    internal AssetRequest(Action<T?>? whenDone) => _whenDone = whenDone;

    public bool IsDone { get; private set; }

    /// <summary>Null until it is done, and where there is no such asset.</summary>
    public T? Asset { get; private set; }

    internal void Complete(T? asset)
    {
        Asset = asset;
        IsDone = true;
        _whenDone?.Invoke(asset);
    }
}
