using Initialization;

namespace Kernova.Configs;

/// <summary>Base of records of which there are many, each under its own path.</summary>
public abstract class JConfigWithCache<T>() : JConfigPure(null, false) where T : JConfigWithCache<T>, new()
{
    /// <summary>Stands in for every missing record.</summary>
    public static readonly T NULL = new();

    private static readonly Dictionary<string, T> cache = [];

    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T Get(string? id)
    {
        if (string.IsNullOrEmpty(id))
            return NULL;
        if (!cache.TryGetValue(id, out var record))
            cache[id] = record = ConfigManager.GetConfig<T>(id) ?? NULL;
        return record;
    }
}
