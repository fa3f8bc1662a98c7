using Initialization;
using Newtonsoft.Json.Linq;

namespace Kernova.Configs;

/// <summary>
/// Gives config records by path, such as "rules/bank". Downloaded packs win over built-in ones, so most calls must wait
/// until those are in place (<see cref="SetReady"/>). Main thread only.
/// </summary>
public sealed class ConfigManager(ConfigsCache cache, IConfigsPaths paths) : Inst<ConfigManager>
{
    private readonly ConfigsCache _cache = cache;
    private readonly IConfigsPaths _paths = paths;
    private bool _isReady;

    public static bool IsReady => Instance is { _isReady: true };

    /// <summary>A downloaded update of configs and texts is in use.</summary>
    public static bool HasUpdate => Instance._cache.HasUpdate;

    public static JsonSerializerSettings DeserializeSettings => Instance._cache.DeserializeSettings;

    public static JsonSerializerSettings SerializeSettings => Instance._cache.SerializeSettings;

    /// <exception cref="InitializationException">The store is not ready.</exception>
    private static ConfigsCache ReadyCache => Instance is { _isReady: true } manager
        ? manager._cache
        : throw new InitializationException("Configs not ready! Need wait load all contentUpdates and abTest before get Configs.");

    /// <summary>The record, read once and kept; null when it is missing or broken, which is reported.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T? GetConfig<T>(string path) where T : class, IConfig => ReadyCache.GetConfig<T>(path);

    /// <summary>The same for a record that need not be there.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T? FindConfig<T>(string path) where T : class, IConfig => IsConfigExist(path) ? GetConfig<T>(path) : null;

    /// <summary>The record, or a new one where there is none.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T GetConfigOrDefault<T>(string path) where T : class, IConfig, new() => FindConfig<T>(path) ?? new T();

    /// <summary>For the first steps of the start: what the sources hold now, read anew at each call.</summary>
    public static T? GetConfigWithoutCheck<T>(string path) where T : class, IConfig =>
        Instance._cache.GetConfigFromBinary<T>(path, trackErrorForNotEmbedded: false);

    /// <summary>Only what the game came with.</summary>
    public static T? GetResourcesConfig<T>(string path) where T : class, IConfig => Instance._cache.GetResourcesConfig<T>(path);

    /// <summary>A part of a raw config as a record. Errors are reported and passed on.</summary>
    public static T? GetFromRaw<T>(JToken token) => Instance._cache.GetFromRaw<T>(token);

    /// <summary>The JSON of a config, with its path as member "self" unless it is a list. Never from the binary pack.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static JToken? GetRawConfig(string path) => ReadyCache.GetRawConfig(path);

    /// <summary>The text of a config. Never from the binary pack.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static string? GetStringConfig(string path) => ReadyCache.GetStringConfig(path);

    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static bool IsConfigExist(string path) => ReadyCache.IsConfigExist(path);

    /// <summary>The name of the pack that a config comes from; "not_exist" for none.</summary>
    public static string GetProviderOf(string path) => Instance._cache.GetProviderOf(path);

    /// <param name="name">The full name in the pack, such as "visuals/tree".</param>
    public static string? GetResourcesConfigText(string name) => Instance._cache.GetResourcesConfigText(name);

    /// <inheritdoc cref="GetResourcesConfigText"/>
    public static string? GetUpdatesConfigText(string name) => Instance._cache.GetUpdatesConfigText(name, trackError: true);

    /// <inheritdoc cref="GetResourcesConfigText"/>
    public static string? GetABConfigText(string name) => Instance._cache.GetABConfigText(name, trackError: true);

    /// <summary>After downloaded packs have changed.</summary>
    public static void DropCache() => Instance._cache.DropCache();

    public static void DropCacheFor(string path) => Instance._cache.DropCacheFor(path);

    public static IConfigsPaths GetPaths() => Instance._paths;

    /// <summary>All downloaded packs are in place.</summary>
    public static void SetReady() => Instance._isReady = true;
}
