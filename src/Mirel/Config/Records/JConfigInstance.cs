using Initialization;
using MessagePack;

namespace Kernova.Configs;

/// <summary>
/// Base of a record that the game has once. Derived records offer a static <c>Instance</c> made of one of the operations
/// here. Keep no reference to it: what was read before the store was ready is replaced by a new object later.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class JConfigInstance<T>(string? self) : ToStringWithFlags, IConfig where T : JConfigInstance<T>, new()
{
    private static T? _instance;
    private static T? _default;
    private static bool _waitForReady;

    [IgnoreMember]
    public string? Self { get; set; } = self;

    /// <summary>What stands in for a missing record.</summary>
    public static T Default => _default ??= new T();

    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T GetInstance(string configPath)
    {
        if (_instance is null && CheckExist(configPath))
            _instance = ConfigManager.GetConfig<T>(configPath);
        return Current(configPath);
    }

    /// <summary>For records that may be missing.</summary>
    /// <exception cref="InitializationException">The store is not ready.</exception>
    public static T GetInstanceOrDefault(string configPath) => _instance ??= ConfigManager.GetConfigOrDefault<T>(configPath);

    /// <summary>For records that are needed before the downloaded packs are in place. They are read again once these are.</summary>
    public static T GetInstanceWithoutCheckReady(string configPath)
    {
        if (_instance is null)
        {
            _waitForReady |= !ConfigManager.IsReady;
            _instance = ConfigManager.GetConfigWithoutCheck<T>(configPath);
        }
        return Current(configPath);
    }

    public static bool CheckExist(string configPath)
    {
        if (ConfigManager.IsConfigExist(configPath))
            return true;
        Log.Warning(typeof(T), "Config file do not exist, configPath = ", configPath);
        return false;
    }

    public static void UpdateByReadyIfNeeded(string configPath)
    {
        if (!_waitForReady || !ConfigManager.IsReady)
            return;
        ConfigManager.DropCacheFor(configPath);
        _instance = ConfigManager.GetConfig<T>(configPath) ?? _instance;
        _waitForReady = false;
    }

    /// <summary>The next call reads the record again.</summary>
    public static void Reset() => _instance = null;

    private static T Current(string configPath)
    {
        if (_instance is null)
            return Default;
        UpdateByReadyIfNeeded(configPath);
        return _instance;
    }
}
