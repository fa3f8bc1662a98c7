using System.Diagnostics.CodeAnalysis;

namespace Kernova.Extensions;

/// <summary>Lists, arrays and sequences that may be missing.</summary>
public static class ListExtension
{
    /// <summary>In place; returns the same list.</summary>
    public static IList<T> Shuffle<T>(this IList<T> list)
    {
        for (int i = 0; i < list.Count; i++)
        {
            int j = Random.Shared.Next(i, list.Count);
            (list[i], list[j]) = (list[j], list[i]);
        }
        return list;
    }

    public static T? GetRandom<T>(this IList<T>? list) =>
        list is { Count: > 0 } ? list[Random.Shared.Next(list.Count)] : default;

    public static void AddIfNewAndNotNull<T>(this List<T>? list, T? value)
    {
        if (list is not null && value is not null && !list.Contains(value))
            list.Add(value);
    }

    public static void AddRangeNewNotNull<T>(this List<T>? list, IEnumerable<T?> values)
    {
        if (list is null)
            return;
        foreach (var value in values)
            list.AddIfNewAndNotNull(value);
    }

    [return: NotNullIfNotNull(nameof(list))]
    public static List<T>? CloneList<T>(this List<T>? list) where T : ICloneable? =>
        list?.ConvertAll(static item => (T)item?.Clone()!);

    public static bool EqualTo<T>(this List<T>? list, List<T>? other) =>
        list is null || other is null ? list == other : list.SequenceEqual(other);

    public static bool EqualTo<T>(this T[]? array, T[]? other) =>
        array is null || other is null ? array == other : array.SequenceEqual(other);

    /// <summary>Whether any text is neither missing nor empty.</summary>
    public static bool HasData([NotNullWhen(true)] this List<string?>? list) => list is not null && list.Exists(static text => text.IsFilled());

    public static string ToDebugString<T>(this IEnumerable<T>? sequence) =>
        sequence is null ? "null" : "{" + string.Join(", ", sequence) + "}";

    public static bool Filled<T>([NotNullWhen(true)] this ICollection<T>? collection) => collection is { Count: > 0 };

    public static string JoinToString(this List<string?> list, string? delimiter) => string.Join(delimiter, list);

    /// <summary>Takes one element out under the list's own lock.</summary>
    public static T GetAndRemove<T>(this List<T> list, int index)
    {
        lock (list)
        {
            var element = list[index];
            list.RemoveAt(index);
            return element;
        }
    }

    public static void RemoveWhere<T>(this List<T> list, Predicate<T> predicate) => list.RemoveAll(predicate);

    public static bool IndexOutOfBounds<T>([NotNullWhen(false)] this IList<T>? list, int index) =>
        list is null || index < 0 || index >= list.Count;
}
