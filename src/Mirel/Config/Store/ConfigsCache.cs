/*
 * Turns config paths into records, raw JSON or text, and keeps what it has read. GetConfig goes
 * through the cache of parsed records to GetConfigFromBinary, which tries the A/B tests, the
 * update, the built-in binary pack and the built-in text pack until one gives a record.
 * GetStringConfig, GetRawConfig and IsConfigExist work on plain texts and share a second cache.
 * The two caches are filled separately, so both have to be emptied when packs change, which
 * DropCache does together with the opened download packs.
 */
using Kernova.ABTests;
using Kernova.Configs.Packed;
using Kernova.Utils.Serialize;
using MessagePack;
using Newtonsoft.Json.Linq;

namespace Kernova.Configs;

/// <summary>
/// The store behind <see cref="ConfigManager"/>: it reads records and keeps them. The first of the <see cref="ConfigSources"/> that
/// has a sound one wins.
/// </summary>
public sealed class ConfigsCache
{
    private readonly ConfigSources _sources;
    private readonly IBugTracker _bugTrack;
    private readonly HashSet<string> _optionalConfigs;

    /// <summary>Null stands for an optional config that was not found.</summary>
    private readonly Dictionary<string, string?> _jsonConfigsCache = [];
    /// <summary>
    /// Holds found records only, under the path as the caller wrote it. Callers share the kept
    /// object.
    /// </summary>
    private readonly Dictionary<string, IConfig> _parsedConfigsCache = [];

    public ConfigsCache(
        IABTestsProvider abTestsProvider,
        IConfigsUpdateNameProvider updateNameProvider,
        IPackedConfigsFactory packedConfigsFactory,
        IBugTracker bugTrack,
        ITypeRegistrator typeRegistrator,
        ConfigsSettings settings)
    {
        // The lambda reads _bugTrack only when it runs, so it may be made before that field is
        // set; ConfigSources just stores it. Report itself does not fit Action<string> because of
        // its optional second parameter.
        _sources = new ConfigSources(abTestsProvider, updateNameProvider, packedConfigsFactory, message => Report(message));
        _bugTrack = bugTrack;
        DeserializeSettings = settings.deserializeSettings;
        SerializeSettings = settings.serializeSettings;
        // A copy, so paths added to the settings list later have no effect here.
        _optionalConfigs = [.. settings.optionalConfigs];
        typeRegistrator.RegisterTypes();
    }

    public JsonSerializerSettings DeserializeSettings { get; }

    public JsonSerializerSettings SerializeSettings { get; }

    public bool HasUpdate => _sources.HasUpdate;

    public T? GetConfig<T>(string path) where T : class, IConfig
    {
        if (_parsedConfigsCache.TryGetValue(path, out var cached))
        {
            if (cached is T known)
                return known;
            Log.Warning($"Try load binary config ({path}:{cached.GetType().Name}) with different type {typeof(T).Name}");
            // One path holds one record, so asking for another type drops the old one and reads
            // the config anew. Callers that alternate between two unrelated types cause a new read
            // each time.
            _parsedConfigsCache.Remove(path);
        }
        var config = GetConfigFromBinary<T>(path, trackErrorForNotEmbedded: true);
        // A miss is not kept: the next call searches all sources again and, unless the path is
        // optional, reports again.
        if (config is not null)
            _parsedConfigsCache[path] = config;
        return config;
    }

    /// <summary>Searches all sources and keeps nothing.</summary>
    /// <param name="trackErrorForNotEmbedded">Report damage of downloaded packs.</param>
    public T? GetConfigFromBinary<T>(string path, bool trackErrorForNotEmbedded) where T : class, IConfig
    {
        string key = KeyOf(path);
        // Each source is read only when the one before gave null, be it for a missing, empty or
        // broken text. If the text of the winning A/B test is broken, the search goes on with the
        // update, not with the next test.
        var config = ConfigFromString<T>(path, GetABConfigText(key, trackErrorForNotEmbedded), "ab-test")
            ?? ConfigFromString<T>(path, GetUpdatesConfigText(key, trackErrorForNotEmbedded), "update")
            ?? GetResourcesConfig<T>(path);
        if (config is null && !_optionalConfigs.Contains(path))
        {
            if (SysConsts.IsEditor)
                Log.Error(LogSegment.GD, $"Config '{path}' not found!");
            else
                Report($"Config file not found, name = {path} type= {typeof(T).FullName}", path);
        }
        return config;
    }

    public T? GetResourcesConfig<T>(string path) where T : class, IConfig
    {
        string key = KeyOf(path);
        // The binary form is tried first; when it is missing or can't be read, the text pack still
        // serves the record.
        return ConfigFromBytes<T>(path, _sources.GetBinaryConfig(key)) ?? ConfigFromString<T>(path, GetResourcesConfigText(key), "string pack");
    }

    /// <inheritdoc cref="ConfigSources.GetABConfigText"/>
    public string? GetABConfigText(string key, bool trackError) => _sources.GetABConfigText(key, trackError);

    public string? GetUpdatesConfigText(string key, bool trackError) => _sources.GetUpdatesConfigText(key, trackError);

    public string? GetResourcesConfigText(string key) => _sources.GetResourcesConfigText(key);

    public string? GetStringConfig(string path)
    {
        path = path.Replace('\\', '/');
        if (_jsonConfigsCache.TryGetValue(path, out string? text))
            return text;
        // FindTexts is lazy, so sources after the first hit are not opened or read.
        text = _sources.FindTexts(KeyOf(path)).FirstOrDefault();
        if (text is null && !_optionalConfigs.Contains(path))
        {
            EngineLog.Info("config: " + path);
            Report("Config file not found, name = " + path);
            return null;
        }
        // Null gets here only for an optional path, and keeping it spares the next search. A
        // missing required config returned above and is searched for again.
        _jsonConfigsCache[path] = text;
        return text;
    }

    public JToken? GetRawConfig(string path)
    {
        if (GetStringConfig(path) is not { Length: > 0 } text)
            return null;
        // The best text may be broken, so the other sources are tried in order, without the texts
        // equal to the one that just failed. The token is parsed anew at each call, so callers may
        // change theirs without touching the cache.
        var token = ParseToken(path, text)
            ?? _sources.FindTexts(KeyOf(path.Replace('\\', '/')))
                .Where(other => other != text)
                .Select(other => ParseToken(path, other))
                .FirstOrDefault(static t => t is not null);
        if (token is JObject record)
            record["self"] = path;
        return token;
    }

    public T? GetFromRaw<T>(JToken token)
    {
        string text = token.ToString(Formatting.None);
        try
        {
            return JsonConvert.DeserializeObject<T>(text, DeserializeSettings);
        }
        catch (Exception e)
        {
            _bugTrack.NotifyException(e, typeof(ConfigsCache), $"Exception while deserializing config:{text} of type {typeof(T).FullName}");
            throw;
        }
    }

    public bool IsConfigExist(string path)
    {
        path = path.Replace('\\', '/');
        // A kept null means "not found last time" and does not count as existing, so such a path
        // is looked up again below.
        if (_jsonConfigsCache.GetValueOrDefault(path) is not null || _parsedConfigsCache.ContainsKey(path))
            return true;
        string key = KeyOf(path);
        if (_sources.GetBinaryConfig(key) is not null)
            return true;
        if (_sources.FindTexts(key).FirstOrDefault() is not { } text)
            return false;
        // Kept so that a following GetStringConfig needs no search. The text was not parsed, so
        // true does not promise a sound record.
        _jsonConfigsCache[path] = text;
        return true;
    }

    public string GetProviderOf(string path)
    {
        if (!IsConfigExist(path))
            return "not_exist";
        string key = KeyOf(path.Replace('\\', '/'));
        // "error" means that the config exists but no opened pack gives a text for it that isn't
        // empty.
        return _sources.GetProviderOf(key) ?? "error";
    }

    public void DropCache()
    {
        _jsonConfigsCache.Clear();
        _parsedConfigsCache.Clear();
        // Test and update packs are opened again at the next read; the built-in packs stay open.
        // Records already handed out are not touched.
        _sources.Drop();
    }

    /// <summary>
    /// Forgets one config but keeps the packs open, so the next read uses the same packs. Texts are
    /// kept under paths with '/', so the path must be written that way to reach them.
    /// </summary>
    public void DropCacheFor(string path)
    {
        _parsedConfigsCache.Remove(path);
        _jsonConfigsCache.Remove(path);
    }

    /// <summary>
    /// "rules/bank" becomes "configs/rules/bank", the full name in a pack.
    /// </summary>
    private static string KeyOf(string path) => $"{ConfigsSysConsts.BASE_CONFIG_NAME}/{path}";

    private T? ConfigFromBytes<T>(string path, byte[]? bytes) where T : class, IConfig
    {
        if (bytes is null)
            return null;
        try
        {
            return Loaded(path, MessagePackSerializer.Deserialize<T?>(bytes), "binary pack");
        }
        catch (MessagePackSerializationException e) when (e.InnerException is FormatterNotRegisteredException)
        {
            // The type has no MessagePack formatter, which concerns the type and not the data, so
            // it is only logged. Null then leads the caller on to the text pack.
            Log.Exception(e);
        }
        catch (Exception e)
        {
            _bugTrack.NotifyException(e, typeof(ConfigsCache), $"Exception while reading binary config of type [{typeof(T).FullName}] for item [{path}] with length {bytes.Length}");
        }
        return null;
    }

    private T? ConfigFromString<T>(string path, string? text, string source) where T : class, IConfig
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            // The JSON text "null" gives no record and no exception; Loaded passes the null on,
            // and the next source is tried.
            return Loaded(path, JsonConvert.DeserializeObject<T>(text, DeserializeSettings), source);
        }
        catch (Exception e)
        {
            _bugTrack.NotifyException(e, typeof(ConfigsCache),
                $"Exception while get and deserializing config of type [{typeof(T).FullName}] for item [{path}] with content '{text}' with length {text.Length}");
            return null;
        }
    }

    private static T? Loaded<T>(string path, T? config, string source) where T : class, IConfig
    {
        if (config is null)
            return null;
        // Self is not taken from the data: whatever was read there is overwritten with the path
        // asked for.
        config.Self = path;
        Log.Verbose($"Config '{path}' loaded from {source}");
        return config;
    }

    private JToken? ParseToken(string path, string text)
    {
        try
        {
            return JToken.Parse(text);
        }
        catch (Exception e)
        {
            _bugTrack.NotifyException(e, typeof(ConfigsCache), "Exception while parse config:" + path);
            return null;
        }
    }

    private void Report(string message, string? context = null) =>
        _bugTrack.NotifyError(BugData.Get(typeof(ConfigsCache)).Add(message).AddContext(context));
}
