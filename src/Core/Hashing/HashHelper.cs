/*
 * Folds several values into one hash code, multiplying by 397 and mixing in the next value with
 * XOR, so that order counts. Combine and GetGenericEnumerableHash send each item through GetHash,
 * which comes back to the latter for nested sequences. The two obsolete methods use another
 * formula and each item's own GetHashCode, so their results are not interchangeable with the
 * others.
 */
using System.Collections;

/// <summary>Hash codes for what compares by value. They stay the same from run to run, texts included.</summary>
public static class HashHelper
{
    private const long HASH_BASE = 2166136261;
    private const int HASH_MULTIPLIER = 16777619;

    /// <summary>Absent objects leave no trace.</summary>
    public static int Combine(params ReadOnlySpan<object?> objects)
    {
        int hash = 0;
        foreach (object? item in objects)
        {
            // Skipped items do not even multiply: 1, null, 2 gives 399, as 1, 2 does. In
            // GetGenericEnumerableHash a null does multiply, and the same three give 157611.
            if (item is not null)
                hash = unchecked(hash * 397) ^ GetHash(item);
        }
        return hash;
    }

    public static int GetHash(object? item) => item switch
    {
        null => 0,
        string text => HashText(text),
        IEnumerable sequence => GetGenericEnumerableHash(sequence),
        _ => item.GetHashCode(),
    };

    public static int GetGenericEnumerableHash(IEnumerable sequence)
    {
        int hash = 0;
        foreach (object? item in sequence)
            hash = unchecked(hash * 397) ^ GetHash(item);
        return hash;
    }

    [Obsolete("Should replace with IEnumerable hash, but need to check first")]
    public static int GetGenericListHash<T>(IList<T> list)
    {
        // The base exceeds the range of int, so the cast wraps it to a negative number.
        int hash = unchecked((int)HASH_BASE);
        // Only products are formed, so the order of the items does not affect the result.
        foreach (var item in list)
            hash = unchecked(hash * ((item?.GetHashCode() ?? 0) ^ HASH_MULTIPLIER));
        return hash;
    }

    [Obsolete("Should replace with IEnumerable hash using KeyValuePair hash too, but need to check first")]
    public static int GetGenericDictHash<T1, T2>(IDictionary<T1, T2> dictionary)
    {
        int hash = unchecked((int)HASH_BASE);
        foreach (var (key, value) in dictionary)
        {
            hash = unchecked(hash * (key!.GetHashCode() ^ HASH_MULTIPLIER));
            hash = unchecked(hash * ((value?.GetHashCode() ?? 0) ^ HASH_MULTIPLIER));
        }
        return hash;
    }

    /// <summary>
    /// Spelled out because string.GetHashCode differs between processes in .NET. "ab" gives 97 *
    /// 397 ^ 98 = 38415.
    /// </summary>
    private static int HashText(string text)
    {
        int hash = 0;
        foreach (char c in text)
            hash = unchecked(hash * 397) ^ c;
        return hash;
    }
}
