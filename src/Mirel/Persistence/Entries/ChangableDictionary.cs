namespace Kernova.Saves;

/// <summary>A map that marks itself as changed; the plain operations of a dictionary do not.</summary>
public sealed class ChangableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, IChangableData where TKey : notnull
{
    public ChangableDictionary()
    {
    }

    public ChangableDictionary(IDictionary<TKey, TValue> items) : base(items)
    {
    }

    public bool IsChanged { get; set; }

    public static ChangableDictionary<TKey, TValue> Get(IDictionary<TKey, TValue>? items) => items is null ? [] : new(items);

    public TValue? GetObject(TKey key) => TryGetValue(key, out var value) ? value : default;

    public bool TryGetObject(TKey key, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out TValue value) => TryGetValue(key, out value);

    /// <summary>False when the key is taken.</summary>
    public bool AddObject(TKey key, TValue value)
    {
        if (!TryAdd(key, value))
            return false;
        IsChanged = true;
        return true;
    }

    public void SetObject(TKey key, TValue value)
    {
        this[key] = value;
        IsChanged = true;
    }

    public void RemoveObject(TKey key)
    {
        Remove(key);
        IsChanged = true;
    }

    public void RemoveItems(Func<TKey, bool> predicate)
    {
        foreach (var key in Keys.Where(predicate).ToList())
            RemoveObject(key);
    }

    public void ClearAll()
    {
        Clear();
        IsChanged = true;
    }
}
