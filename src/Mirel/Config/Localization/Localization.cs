using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Kernova.Utils.Cryptography;

namespace Kernova.Localizations;

/// <summary>
/// All texts that players see, by key: <c>Localization.String("quest_title", "count", "5")</c>. A missing key is shown as
/// it is. Main thread only.
/// </summary>
public sealed partial class Localization : Singleton<Localization>
{
    public const string PRELOAD_LANGUAGE_KEY = "Localization_PreloadLang";

    private static readonly HashSet<string> _missingKeysInCurrentSession = [];
    private static bool _logMissingKeys = true;

    private readonly Dictionary<string, string> _globalReplacements = [];
    private readonly Dictionary<string, List<string?>> _inAllLanguages = [];
    private List<string> _availableLanguages = [LocaleSysConsts.EN_LANG];
    private string? _loadedLanguage;

    /// <summary>Texts by the hash of their key; null until a language is loaded.</summary>
    private Dictionary<int, string>? _localizedStrings;

    public Localization()
    {
        Language = DefaultLanguage = LocaleSysConsts.EN_LANG;
        if (Preferences.GetText(PRELOAD_LANGUAGE_KEY, LocaleSysConsts.EN_LANG) is { Length: > 0 } chosen)
            Language = chosen;
    }

    /// <summary>After every change of the texts: whoever shows some asks for them again.</summary>
    public event Action? OnLocalizationUpdate;

    /// <summary>There are texts to ask for, without a wait.</summary>
    public bool HasTexts => _localizedStrings is not null;

    public string Language { get; set; }

    public string DefaultLanguage { get; set; }

    /// <summary>The currency of the device, by which prices are chosen.</summary>
    public static string? LocaleCurrencyCode
    {
        get
        {
            if (!SysConsts.IsEditor)
                return NativeHelper.GetCountryCurrencyCode();
            var region = RegionInfo.CurrentRegion;
            return region.CurrencySymbol.Length is >= 1 and <= 3 ? region.CurrencySymbol : region.ISOCurrencySymbol;
        }
    }

    public void Init(IEnumerable<string> availableLanguages, string defaultLanguage)
    {
        _availableLanguages = [.. availableLanguages];
        Language = DefaultLanguage = defaultLanguage;
        _loadedLanguage = null;
        _localizedStrings = null;
        _inAllLanguages.Clear();
    }

    /// <summary>The language, or the default one when the game does not have it.</summary>
    public static string VerifiedLang(string language) =>
        Instance._availableLanguages.Contains(language) ? language : Instance.DefaultLanguage;

    /// <summary>"en" for English. Null means the current language.</summary>
    public static string GetShortLanguage(string? language = null) =>
        LocaleSysConsts.shortLanguages[VerifiedLang(language ?? Instance.Language)];

    public static string GetSystemLanguage()
    {
        var culture = CultureInfo.CurrentUICulture;
        // Beside a country some have a variant: "de_DE@euro".
        while (culture is { IsNeutralCulture: false, Parent.Name: not "" })
            culture = culture.Parent;
        return culture.EnglishName;
    }

    /// <summary>Remembered for the next run. The texts follow with the next look-up.</summary>
    /// <param name="newLanguage">Null means that of the system.</param>
    public void SetLanguage(string? newLanguage)
    {
        Language = VerifiedLang(newLanguage ?? GetSystemLanguage());
        if (Preferences.GetText(PRELOAD_LANGUAGE_KEY, LocaleSysConsts.EN_LANG) != Language)
            Preferences.Set(PRELOAD_LANGUAGE_KEY, Language);
    }

    public void LoadLocalizationIfNeed()
    {
        if (_loadedLanguage == Language)
            return;
        _loadedLanguage = Language;
        new LoadLocalizationCommand(LocalizationType.BuildIn | LocalizationType.Update, inMainThread: true).Execute();
    }

    /// <summary>A whole language. Texts that it lacks stay those of the language before.</summary>
    public static void UpdateLocalization(Dictionary<int, string> table, string loadedLanguage)
    {
        Instance._loadedLanguage = loadedLanguage;
        Instance._localizedStrings ??= [];
        Instance.Merge(table);
    }

    /// <summary>Changes to the language that is loaded.</summary>
    public static void UpdateLocalization(Dictionary<int, string>? table)
    {
        if (table is null || table.Count == 0)
            return;
        if (Instance._localizedStrings is null)
            Log.Error("Try to update localization, but main set is empty");
        else
            Instance.Merge(table);
    }

    /// <summary>The value for the current language, or else that for the default one.</summary>
    public static TValue? GetDictValueByLanguage<TValue>(Dictionary<string, TValue> map)
    {
        if (map.TryGetValue(Instance.Language, out var value) || map.TryGetValue(Instance.DefaultLanguage, out value))
            return value;
        BugTrack.NotifyError(BugData.Get(typeof(Localization)).Add("Can't find language key at dictionary!"));
        return default;
    }

    /// <summary>Every text may hold %key%, which reads as this text from now on.</summary>
    public static void RegisterAutoReplace(string key, string text) =>
        Instance._globalReplacements[key is ['%', .. var name, '%'] ? name : key] = text;

    /// <param name="keyValuePairs">Name, value, name, value …: the text may hold %name%.</param>
    public static string String(string? key, params string[] keyValuePairs) =>
        String(key, keyValuePairs is { Length: > 0 } ? Params(keyValuePairs) : null);

    public static string String(string? key, Dictionary<string, string>? localReplacements)
    {
        if (key is null)
        {
            Log.Debug("Empty localization key");
            return "";
        }
        Instance.LoadLocalizationIfNeed();
        if (Instance._localizedStrings is not { } table)
        {
            EngineLog.Error("Failed to load localizedStrings!");
            return "Error!";
        }
        if (!table.TryGetValue(LocalizationKeyHash.Compute(key), out string? source))
        {
            HandleMissingKey(key);
            return key;
        }
        if (string.IsNullOrEmpty(source))
        {
            Log.Debug("Empty localization result for key = '", key, "'. Source localized string value = '", source, "'.");
            return "";
        }
        string text = Instance.ReplaceWithParams(Unescape(source), localReplacements);
        text = Instance.ReplaceWithParams(text, Instance._globalReplacements);
        if (text.Length == 0)
            Log.Warning("Empty localization result for key = '", key, "'. Source localized string value = '", text, "'.");
        return text;
    }

    public static bool HasKey(string? key)
    {
        if (key is null)
        {
            Log.Debug("Empty localization key");
            return false;
        }
        Instance.LoadLocalizationIfNeed();
        return Instance._localizedStrings?.ContainsKey(LocalizationKeyHash.Compute(key)) == true;
    }

    /// <summary>The text of each language, as the game came with it. All of them are read when a key is first asked for.</summary>
    public static IReadOnlyList<string?> InAllLanguages(string key)
    {
        if (!Instance._inAllLanguages.TryGetValue(key, out var texts))
        {
            texts = Instance._availableLanguages.ConvertAll(language => LoadLocalizationCommand.ReadBuiltIn(language).GetValueOrDefault(LocalizationKeyHash.Compute(key)));
            Instance._inAllLanguages.Add(key, texts);
        }
        return texts;
    }

    /// <summary>Name, value, name, value … as a map. Of two values for one name the first counts.</summary>
    public static Dictionary<string, string> Params(params string[]? strings)
    {
        var map = new Dictionary<string, string>();
        if (strings is null)
            Log.Error("strings == null");
        else if (strings.Length < 2)
            Log.Error($"strings.Length == {strings.Length}");
        else if (strings.Length % 2 != 0)
            Log.Warning("strings.Length is not even = ", strings.Length);
        for (int i = 0; i + 1 < strings?.Length; i += 2)
        {
            var (name, value) = (strings[i], strings[i + 1]);
            if (map.TryAdd(name, value))
                continue;
            if (map[name] == value)
                Log.Warning("Duplicate Key", name, "in dict", map.ToDebugString(), "with strings", strings.ToDebugString());
            else
                Log.Error("Different duplicate Key", name, "with values", map[name], "and", value, "in dict", map.ToDebugString(), "with strings", strings.ToDebugString());
        }
        return map;
    }

    /// <summary>Which placeholders there are is settled before the first one is replaced.</summary>
    public string ReplaceWithParams(string text, Dictionary<string, string>? replacements)
    {
        if (replacements is null || replacements.Count == 0 || string.IsNullOrEmpty(text) || !text.Contains('%'))
            return text;
        string result = text;
        foreach (Match placeholder in Placeholder().Matches(text))
        {
            if (replacements.TryGetValue(placeholder.Value[1..^1], out string? value))
                result = result.Replace(placeholder.Value, value);
        }
        return result;
    }

    public static void HandleMissingKey(string key)
    {
        if (SysConsts.IsEditor)
        {
            if (_logMissingKeys)
                Log.Error(LogSegment.GD, $"Localization key '{key}' not found!");
        }
        else if (NeedTrackBug(key))
        {
            BugTrack.NotifyError(BugData.Get(typeof(Localization)).Add("Localization key not found, key = " + key).AddContext(key));
        }
    }

    /// <summary>Once for each key and run.</summary>
    public static bool NeedTrackBug(string key) => !CanKeyBeTargetString(key) && _missingKeysInCurrentSession.Add(key);

    /// <summary>Without any Latin letter it is rather a finished text than a key.</summary>
    public static bool CanKeyBeTargetString(string? key) => key.IsFilled() && !key.Any(char.IsAsciiLetter);

    public static void LogMissingKeys(bool enable) => _logMissingKeys = enable;

    private void Merge(Dictionary<int, string> table)
    {
        foreach (var (hash, text) in table)
            _localizedStrings![hash] = text;
        StringFormatter.UpdateTimeLocalizationCache();
        foreach (var listener in Delegate.EnumerateInvocationList(OnLocalizationUpdate))
            EngineLog.Guard(listener);
    }

    /// <summary>Line breaks and the like. What is no escape sequence stays as it is, so C:\Path is no problem.</summary>
    private static string Unescape(string text)
    {
        int next = text.IndexOf('\\');
        if (next < 0)
            return text;
        var result = new StringBuilder(text.Length);
        int done = 0;
        for (; next >= 0 && next + 1 < text.Length; next = text.IndexOf('\\', done))
        {
            result.Append(text, done, next - done);
            char c = text[next + 1];
            done = next + 2;
            int digits = c switch { 'u' => 4, 'x' => 2, _ => 0 };
            if (digits > 0 && ReadCode(text.AsSpan(done), digits) is { } code)
            {
                result.Append(code);
                done += digits;
                continue;
            }
            result.Append(c switch
            {
                'n' => "\n",
                'r' => "\r",
                't' => "\t",
                _ => char.IsLetterOrDigit(c) ? $"\\{c}" : c.ToString(),
            });
        }
        return result.Append(text, done, text.Length - done).ToString();
    }

    private static char? ReadCode(ReadOnlySpan<char> text, int digits) =>
        text.Length >= digits && ushort.TryParse(text[..digits], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out ushort code)
            ? (char)code
            : null;

    [GeneratedRegex(@"%[^%\s]+%")]
    private static partial Regex Placeholder();
}
