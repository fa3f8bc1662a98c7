using System.Globalization;
using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// Small values that outlive the run and are no part of the player's data, each under a key of its own. They are written
/// within a second, when the game pauses and when it ends.
/// </summary>
public static class Preferences
{
    private const double SecondsToWrite = 1;

    /// <summary>Also those that look like a date.</summary>
    private static readonly JsonSerializerSettings TextsStayTexts = new() { DateParseHandling = DateParseHandling.None };

    private static readonly Lock Loading = new();

    private static Dictionary<string, object>? _values;
    private static string _file = "";
    private static double _changedAt = -1;

    private static Dictionary<string, object> Values
    {
        get
        {
            Load();
            return _values!;
        }
    }

    /// <summary>Reads them, so that the first question needn't. From any thread.</summary>
    public static void Load()
    {
        string file = Path.Combine(Storage.Root, "preferences.json");
        lock (Loading)
        {
            if (_values is not null && _file == file)
                return;
            Save();
            (_file, _values, _changedAt) = (file, Read(file), -1);
        }
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int otherwise = 0) => Values.GetValueOrDefault(key) is long number ? (int)number : otherwise;

    public static float GetFloat(string key, float otherwise = 0) => Values.GetValueOrDefault(key) is double number ? (float)number : otherwise;

    public static string GetText(string key, string otherwise = "") => Values.GetValueOrDefault(key) as string ?? otherwise;

    public static void Set(string key, int value) => Put(key, (long)value);

    public static void Set(string key, float value) => Put(key, double.Parse(value.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture));

    public static void Set(string key, string value) => Put(key, value);

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            _changedAt = Time.RealNow;
    }

    /// <summary>Writes now what has changed.</summary>
    public static void Save()
    {
        if (_changedAt < 0 || _values is null)
            return;
        _changedAt = -1;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
            string draft = _file + ".new";
            File.WriteAllText(draft, JsonConvert.SerializeObject(_values, Formatting.Indented));
            File.Move(draft, _file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Tried again with the next change, and when the game pauses or ends.
            _changedAt = double.PositiveInfinity;
            EngineLog.Exception(e);
        }
    }

    internal static void Frame()
    {
        if (_changedAt >= 0 && Time.RealNow >= _changedAt + SecondsToWrite)
            Save();
    }

    private static void Put(string key, object value)
    {
        if (value.Equals(Values.GetValueOrDefault(key)))
            return;
        Values[key] = value;
        _changedAt = Time.RealNow;
    }

    private static Dictionary<string, object> Read(string file)
    {
        try
        {
            if (File.Exists(file))
                return JsonConvert.DeserializeObject<Dictionary<string, object>>(File.ReadAllText(file), TextsStayTexts) ?? [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            EngineLog.Error($"{file} cannot be read and starts anew: {e.Message}");
        }
        return [];
    }
}
