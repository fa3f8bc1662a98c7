/*
 * Helpers for plain, list-valued and nested dictionaries that accept a missing dictionary or key
 * instead of throwing. Writers then do nothing, readers return a default and the bool methods
 * return false. The nested ones build on SetInnerValue, which creates inner dictionaries on
 * demand; bug reports use them to merge their meta data.
 */
namespace Kernova.Extensions;

/// <summary>Dictionaries that may be missing.</summary>
public static class DictionaryExtension
{
    /// <summary>
    /// A null value is stored like any other, unlike in SetInnerValue.
    /// </summary>
    public static void SetValue<TKey, TValue>(this Dictionary<TKey, TValue>? dictionary, TKey? key, TValue value) where TKey : notnull
    {
        if (dictionary is not null && key is not null)
            dictionary[key] = value;
    }

    /// <summary>
    /// Entries of source win where both have the key; the rest of the dictionary stays.
    /// </summary>
    public static void SetValues<TKey, TValue>(this Dictionary<TKey, TValue>? dictionary, Dictionary<TKey, TValue>? source) where TKey : notnull
    {
        if (dictionary is null || source is null)
            return;
        foreach (var (key, value) in source)
            dictionary[key] = value;
    }

    /// <summary>
    /// For value types a missing key looks the same as a stored default: an absent int gives 0.
    /// </summary>
    public static TValue? GetValueOrDefault<TKey, TValue>(this Dictionary<TKey, TValue>? dictionary, TKey? key) where TKey : notnull =>
        dictionary is not null && key is not null && dictionary.TryGetValue(key, out var value) ? value : default;

    public static string ToDebugString<TKey, TValue>(this Dictionary<TKey, TValue>? dictionary) where TKey : notnull =>
        dictionary is null ? "null" : "{" + string.Join(",\n", dictionary.Select(entry => $"{entry.Key}={entry.Value}")) + "}";

    /// <summary>Whether both hold the same entries, in whatever order; a missing dictionary counts as an empty one.</summary>
    public static bool ContentEquals<TKey, TValue>(this Dictionary<TKey, TValue>? dictionary, Dictionary<TKey, TValue>? other) where TKey : notnull =>
        (dictionary ?? []).OrderBy(entry => entry.Key).SequenceEqual((other ?? []).OrderBy(entry => entry.Key), new DeepComparer<TKey, TValue>());

    /// <summary>
    /// Values are compared by their own Equals, so two separate lists with the same items count as
    /// different.
    /// </summary>
    public sealed class DeepComparer<TKey, TValue> : IEqualityComparer<KeyValuePair<TKey, TValue>>
    {
        public bool Equals(KeyValuePair<TKey, TValue> x, KeyValuePair<TKey, TValue> y) =>
            EqualityComparer<TKey>.Default.Equals(x.Key, y.Key) && EqualityComparer<TValue>.Default.Equals(x.Value, y.Value);

        public int GetHashCode(KeyValuePair<TKey, TValue> pair) => (pair.Key?.GetHashCode() ?? 0) ^ (pair.Value?.GetHashCode() ?? 0);
    }
}

/// <summary>Dictionaries whose values are lists.</summary>
public static class DictionaryListExtension
{
    /// <summary>
    /// True if the value was added. With {a=[5]}, adding 5 to a changes nothing and returns false,
    /// while adding 5 to b creates the list [5].
    /// </summary>
    public static bool AddIfNewAndNotNull<TKey, TValue>(this Dictionary<TKey, List<TValue>>? dictionary, TKey? key, TValue? value) where TKey : notnull
    {
        if (dictionary is null || key is null || value is null)
            return false;
        if (dictionary.TryGetValue(key, out var list))
        {
            if (list.Contains(value))
                return false;
            list.Add(value);
        }
        else
        {
            dictionary[key] = [value];
        }
        return true;
    }

    /// <summary>A list that is empty afterwards leaves the dictionary.</summary>
    public static bool RemoveIfExistAndNotNull<TKey, TValue>(this Dictionary<TKey, List<TValue>>? dictionary, TKey? key, TValue? value) where TKey : notnull
    {
        if (dictionary is null || key is null || value is null || !dictionary.TryGetValue(key, out var list))
            return false;
        bool removed = list.Remove(value);
        // Also drops a list that was empty before the call; the result is then still false, as no
        // value was removed.
        if (list.Count == 0)
            dictionary.Remove(key);
        return removed;
    }

    /// <summary>
    /// Lists are printed through their own ToDebugString, since ToString would give just the type
    /// name.
    /// </summary>
    public static string ToDebugString<TKey, TValue>(this Dictionary<TKey, List<TValue>>? dictionary) where TKey : notnull =>
        dictionary is null ? "null" : "{" + string.Join(",\n", dictionary.Select(entry => $"{entry.Key}={entry.Value.ToDebugString()}")) + "}";
}

/// <summary>Dictionaries of dictionaries.</summary>
public static class DictionaryDictionaryExtension
{
    /// <summary>
    /// A null value is ignored and doesn't clear an existing entry. The inner dictionary is created
    /// only after these checks, so a refused call leaves no empty one behind.
    /// </summary>
    public static void SetInnerValue<TOuter, TInner, TValue>(
        this Dictionary<TOuter, Dictionary<TInner, TValue>>? dictionary, TOuter? outerKey, TInner? innerKey, TValue? value)
        where TOuter : notnull
        where TInner : notnull
    {
        if (dictionary is null || outerKey is null || innerKey is null || value is null)
            return;
        if (!dictionary.TryGetValue(outerKey, out var inner))
            dictionary[outerKey] = inner = [];
        inner[innerKey] = value;
    }

    public static void SetInnerValues<TOuter, TInner, TValue>(
        this Dictionary<TOuter, Dictionary<TInner, TValue>>? dictionary, TOuter? outerKey, Dictionary<TInner, TValue>? source)
        where TOuter : notnull
        where TInner : notnull
    {
        if (dictionary is null || source is null)
            return;
        // Going entry by entry applies the same null checks, so null values in source are skipped,
        // a null outerKey stores nothing, and an empty source creates no inner dictionary.
        foreach (var (innerKey, value) in source)
            dictionary.SetInnerValue(outerKey, innerKey, value);
    }
}
