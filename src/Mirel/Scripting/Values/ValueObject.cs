namespace GameCore.Scripting;

public interface IValue<out T>
{
    T? GetValue();
}

/// <summary>A value that a script writes down, or says how to come by.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class ValueObject<T> : IValue<T>
{
    private protected T? _value;
    private protected bool _isCached;

    public ValueObject()
    {
    }

    public ValueObject(T value) => _value = value;

    public virtual T? GetValue()
    {
        _isCached = true;
        return _value;
    }
}

/// <summary>
/// A number, {"Random": {"Values": [1, {"Min": 3, "Max": 9}]}} or {"If": {"Name": "…"}}. It is drawn once, and stays as long as
/// the script is loaded.
/// </summary>
[JsonConverter(typeof(ValueIntObjConverter))]
public sealed class ValueIntObject : ValueObject<int>
{
    public ValueIntObject()
    {
    }

    public ValueIntObject(int value) : base(value)
    {
    }

    [JsonProperty]
    public RandomIntObject? Random { get; private set; }

    [JsonProperty("If")]
    public FieldValue<int>? Field { get; private set; }

    public static implicit operator int(ValueIntObject? value) => value?.GetValue() ?? 0;

    public override int GetValue()
    {
        if (!_isCached)
            _value = Field?.GetValue() ?? Random?.GetValue() ?? _value;
        return base.GetValue();
    }

    public override string ToString() => GetValue().ToString(System.Globalization.CultureInfo.InvariantCulture);
}

/// <summary>
/// A text, {"Random": {"Values": ["…", "…"]}}, drawn anew at each reading, or {"If": {"Name": "…"}}. With a star at its end
/// it means all names that begin so.
/// </summary>
[JsonConverter(typeof(ValueStringObjConverter))]
public sealed class ValueStringObject : ValueObject<string>
{
    private bool _isExactValue = true;

    public ValueStringObject()
    {
    }

    public ValueStringObject(string value) : base(value)
    {
    }

    [JsonProperty]
    public RandomStringObject? Random { get; private set; }

    [JsonProperty("If")]
    public FieldValue<string>? Field { get; private set; }

    public bool IsExactValue
    {
        get
        {
            if (!_isCached)
                GetValue();
            return _isExactValue;
        }
    }

    public static implicit operator string?(ValueStringObject? value) => value?.GetValue();

    public override string? GetValue()
    {
        if (Random is not null)
            _value = Random.GetValue();
        if (!_isCached)
            ReadOnce();
        return base.GetValue();
    }

    public bool StartsWith(string text) => GetValue()?.StartsWith(text, StringComparison.Ordinal) == true;

    public override string? ToString() => GetValue();

    private void ReadOnce()
    {
        if (Field is not null)
        {
            _value = Field.GetValue();
        }
        else if (_value?.EndsWith('*') == true)
        {
            _value = _value[..^1];
            _isExactValue = false;
        }
    }
}

/// <summary>A value by its name. Unknown ones are 0 or no text.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class FieldValue<T> : IValue<T>
{
    public static Dictionary<string, T> Fields { get; } = [];

    [JsonProperty]
    public ValueStringObject? Name { get; private set; }

    public T? GetValue() => Name?.GetValue() is { } name ? Fields.GetValueOrDefault(name) : default;
}
