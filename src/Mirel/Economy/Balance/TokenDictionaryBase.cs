namespace Mirel.Economy;

/// <summary>Looks up in variants of something by name. One key can name several, as "rich|poor".</summary>
public static class TokenDictionaryBase
{
    /// <summary>The key of what holds for everybody else.</summary>
    public const string FALLBACK = "default";

    /// <summary>The value of exactly this key, else that of the fallback, else the first there is.</summary>
    public static T? Extract<T>(this IReadOnlyDictionary<string, T> variants, string? current, string fallback) =>
        current.IsFilled() && variants.TryGetValue(current, out var value) || variants.TryGetValue(fallback, out value)
            ? value
            : variants.Values.FirstOrDefault(static value => value is not null);

    /// <summary>
    /// The value of the last key that names the element, else of the first that names the fallback. Nothing is found without an
    /// error in the log.
    /// </summary>
    public static T? ExtractPattern<T>(this IReadOnlyDictionary<string, T> variants, string? element, string fallback, string sourceForLogs)
    {
        if (!element.IsFilled())
        {
            Log.Error(sourceForLogs + " error: string.IsNullOrEmpty(element)! for recipes " + string.Join(", ", variants.Keys));
            return default;
        }
        if ((FindKey(variants.Keys.Reverse(), element) ?? FindKey(variants.Keys, fallback)) is { } key)
            return variants[key];
        Log.Error(sourceForLogs, "error: Element " + element + " not found in keys " + string.Join(", ", variants.Keys));
        return default;
    }

    private static string? FindKey(IEnumerable<string> keys, string name) => keys.FirstOrDefault(key => key.Split('|').Contains(name));
}

/// <summary>Variants of something by name, in the order of their file.</summary>
public abstract class TokenDictionaryBase<T> : OrderedDictionary<string, T>
{
    /// <summary>Whether the other has all entries of this one. It may have more.</summary>
    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj)
        || obj is TokenDictionaryBase<T> other && other.GetType() == GetType()
        && this.All(entry => other.TryGetValue(entry.Key, out var value) && EqualityComparer<T>.Default.Equals(entry.Value, value));

    public override int GetHashCode() => this.Aggregate(0, static (hash, entry) => hash ^ entry.Key.GetHashCode() ^ (entry.Value?.GetHashCode() ?? 0));

    public override string ToString() => GetType().Name;

    /// <summary>With a copy of each value.</summary>
    protected TDict CloneDictionaryCloningValues<TDict>(Func<T, T> clone) where TDict : TokenDictionaryBase<T>, new()
    {
        var copy = new TDict();
        foreach (var (key, value) in this)
            copy.Add(key, value is null ? value : clone(value));
        return copy;
    }
}
