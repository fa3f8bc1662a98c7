using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// How authored values go over into a copy: references into the copied tree point to the twin, lists and plain data
/// are copied deeply, assets are shared.
/// </summary>
internal static class Copying
{
    private const BindingFlags Helpers = BindingFlags.Static | BindingFlags.NonPublic;

    private static readonly ConcurrentDictionary<Type, Func<object, object?>?> Ways = new();

    private static readonly Func<object, object> ShallowCopy =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>The way to copy values of one type. Null where the value itself can be handed over.</summary>
    public static Func<object, object?>? Of(Type type) => Ways.GetOrAdd(type, Find);

    private static Func<object, object?>? Find(Type type)
    {
        if (type.IsArray)
            return Helper(nameof(CopyArray), type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Helper(nameof(CopyList), type.GetGenericArguments());
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return Helper(nameof(CopyMap), type.GetGenericArguments());
        if (type.IsInterface || typeof(IMortal).IsAssignableFrom(type))
            return CopyReference;
        return IsShared(type) ? null : CopyData;
    }

    private static Func<object, object?> Helper(string name, params Type[] items) =>
        typeof(Copying).GetMethod(name, Helpers)!.MakeGenericMethod(items).CreateDelegate<Func<object, object?>>();

    private static bool IsShared(Type type) =>
        type.IsPrimitive || type.IsEnum || type.Namespace is "System" || type.Namespace?.StartsWith("System.", StringComparison.Ordinal) == true
        || typeof(Delegate).IsAssignableFrom(type) || AssetKinds.IsAsset(type)
        || (type.IsValueType && Members.Of(type).All.All(static member => Of(member.Type) is null));

    private static object? CopyReference(object value) => value switch
    {
        SceneObject o => o.Twin ?? o.Alive(),
        Component c => c.Twin ?? c.Alive(),
        _ => value,
    };

    private static T[] CopyArray<T>(object source)
    {
        var copy = (T[])((T[])source).Clone();
        CopyItems<T>(copy);
        return copy;
    }

    private static List<T> CopyList<T>(object source)
    {
        var copy = new List<T>((List<T>)source);
        CopyItems(CollectionsMarshal.AsSpan(copy));
        return copy;
    }

    private static void CopyItems<T>(Span<T> items)
    {
        if (Of(typeof(T)) is not { } copier)
            return;
        foreach (ref var item in items)
            item = item is null ? item : (T)copier(item)!;
    }

    private static Dictionary<TKey, TValue> CopyMap<TKey, TValue>(object source) where TKey : notnull
    {
        var original = (Dictionary<TKey, TValue>)source;
        var copy = new Dictionary<TKey, TValue>(original, original.Comparer);
        if (Of(typeof(TValue)) is not { } copier)
            return copy;
        foreach (var (key, value) in original)
            copy[key] = value is null ? value : (TValue)copier(value)!;
        return copy;
    }

    private static object CopyData(object source)
    {
        object copy = ShallowCopy(source);
        Members.Of(copy.GetType()).Copy(source, copy);
        return copy;
    }
}
