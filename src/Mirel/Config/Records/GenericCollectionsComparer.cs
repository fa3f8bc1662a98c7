namespace Kernova.Configs;

/// <summary>Equality of lists and maps by what is in them. A missing one equals only a missing one.</summary>
public static class GenericCollectionsComparer
{
    public static bool ListEquals<T>(List<T>? list1, List<T>? list2) => list1.EqualTo(list2);

    public static bool DictEquals<T1, T2>(Dictionary<T1, T2>? dict1, Dictionary<T1, T2>? dict2) where T1 : notnull
    {
        if (dict1 is null || dict2 is null || dict1.Count != dict2.Count)
            return dict1 == dict2;
        foreach (var (key, value) in dict1)
        {
            if (!dict2.TryGetValue(key, out var other) || !EqualityComparer<T2>.Default.Equals(value, other))
                return false;
        }
        return true;
    }
}
