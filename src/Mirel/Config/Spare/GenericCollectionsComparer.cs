namespace Kernova.Configs;

/// <summary>Equality of lists and maps by what is in them; a missing one equals only a missing one.</summary>
public static class GenericCollectionsComparer
{
    public static bool ListEquals<T>(IReadOnlyList<T>? list1, IReadOnlyList<T>? list2) =>
        list1 is null || list2 is null ? list1 == list2 : list1.SequenceEqual(list2);

    public static bool DictEquals<T1, T2>(IReadOnlyDictionary<T1, T2>? dict1, IReadOnlyDictionary<T1, T2>? dict2) =>
        dict1 is null || dict2 is null
            ? dict1 == dict2
            : dict1.Count == dict2.Count && dict1.All(entry => dict2.TryGetValue(entry.Key, out var value) && EqualityComparer<T2>.Default.Equals(entry.Value, value));
}
