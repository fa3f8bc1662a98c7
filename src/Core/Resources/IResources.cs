namespace Kernova.Utils;

/// <summary>The assets that the game came with, by path without extension.</summary>
public interface IResources
{
    /// <summary>Null where there is no asset of this type.</summary>
    T? LoadObject<T>(string path) where T : class;

    /// <summary>Loads without holding up the frame, then calls once, with null for a missing asset. Starts when the routine runs.</summary>
    IEnumerator<Wait> LoadObjectAsync<T>(string path, Action<T?> getResource) where T : class;

    string? LoadTextFromAsset(string path);

    /// <summary>All of this type in a folder.</summary>
    T[] LoadObjects<T>(string path) where T : class;
}

/// <summary>The engine's built-in assets.</summary>
public sealed class NativeResources : InstAuto<NativeResources>, IResources
{
    public static T? Load<T>(string path) where T : class => Instance.LoadObject<T>(path);

    public static T[] LoadAll<T>(string path) where T : class => Instance.LoadObjects<T>(path);

    public T? LoadObject<T>(string path) where T : class => Assets.Get<T>(path);

    public IEnumerator<Wait> LoadObjectAsync<T>(string path, Action<T?> getResource) where T : class
    {
        var request = Assets.Request<T>(path);
        yield return Wait.Until(request);
        getResource(request.Asset);
    }

    public string? LoadTextFromAsset(string path) => Assets.Get<string>(path);

    public T[] LoadObjects<T>(string path) where T : class => [.. Assets.GetAll<T>(path)];
}
