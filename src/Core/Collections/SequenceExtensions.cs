using System.Collections;

namespace Kernova.Extensions;

public static class HashSetExtension
{
    public static void AddIfNew<T>(this HashSet<T>? set, T? element)
    {
        if (element is not null)
            set?.Add(element);
    }
}

public static class IEnumerableExtension
{
    public static void ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var element in sequence)
            action(element);
    }

    /// <summary>Unlike that of typed sequences, it shows missing elements.</summary>
    public static string ToDebugString(this IEnumerable? sequence) =>
        sequence is null ? "null" : "{" + string.Join(", ", sequence.Cast<object?>().Select(static element => element ?? "null")) + "}";
}

public static class ArrayExtension
{
    public static T[] Combine<T>(this T[] first, T[] second) => [.. first, .. second];
}
