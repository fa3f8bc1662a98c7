using System.Globalization;

namespace Kernova.Analytics;

/// <summary>What a report tells besides its name, by keys in lower case.</summary>
public class AnalyticsDataVO
{
    private readonly OrderedDictionary<string, object?> _values = [];

    /// <summary>Setting null takes a value away.</summary>
    public object? this[string key]
    {
        get => _values.GetValueOrDefault(key);
        set
        {
            key = key.ToLowerInvariant();
            if (value is null && _values.ContainsKey(key))
                _values.Remove(key);
            else
                _values[key] = value;
        }
    }

    /// <summary>The default when the value is missing or of another type.</summary>
    public T? GetValue<T>(string name) => this[name] is T value ? value : default;

    /// <summary>As texts.</summary>
    public Dictionary<string, string> GetData() =>
        _values.ToDictionary(static pair => pair.Key, static pair => Convert.ToString(pair.Value, CultureInfo.InvariantCulture) ?? "");

    /// <summary>Takes over all of another record, and drops its own.</summary>
    public void CopyData(AnalyticsDataVO source)
    {
        var values = source._values.ToArray();
        _values.Clear();
        foreach (var (key, value) in values)
            _values.Add(key, value);
    }
}
