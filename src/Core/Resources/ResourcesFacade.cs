using System.Diagnostics.CodeAnalysis;

namespace Kernova.Utils;

/// <summary>The assets that the game came with. What is missing is no error here: callers get the words for one.</summary>
public sealed class ResourcesFacade(IResources resources, ILogger logger) : Inst<ResourcesFacade>
{
    private readonly IResources _resources = resources;
    private readonly ILogger _logger = logger;

    public static bool IsResourceExists(string path)
    {
        if (Instance._resources.LoadObject<object>(path) is not null)
            return true;
        Instance._logger.Debug($"path {path} was not found in resources");
        return false;
    }

    /// <param name="error">Stays as it is when the asset is there.</param>
    public static bool LoadFromResources<T>(string path, [NotNullWhen(true)] out T? resultObject, ref string? error) where T : class
    {
        resultObject = Instance._resources.LoadObject<T>(path);
        if (resultObject is not null)
            return true;
        error = $"object of type {typeof(T).Name} not found in resources at {path}";
        return false;
    }

    /// <inheritdoc cref="LoadFromResources{T}"/>
    public static bool LoadTextFromResources(string path, [NotNullWhen(true)] out string? resultString, ref string? error)
    {
        resultString = Instance._resources.LoadTextFromAsset(path);
        if (resultString is not null)
            return true;
        error = $"TextAsset not found in resources at {path}";
        return false;
    }

    /// <summary>From any thread; the answer comes on the main one.</summary>
    public static void TryLoadFromResourcesAsync<T>(string path, Action<T?> getResource) where T : class =>
        Loom.QueueOnMainThread(Instance._resources.LoadObjectAsync(path, getResource));
}
