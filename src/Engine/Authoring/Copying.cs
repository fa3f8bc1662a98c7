using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// How authored values go over into a copy: references into the copied tree point to the twin, lists and plain data
/// are copied deeply, assets are shared.
/// </summary>
internal static class Copying
{
    private const BindingFlags Helpers = BindingFlags.Static | BindingFlags.NonPublic;

    private static readonly Func<object, object> ShallowCopy =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>One compiled method that carries over all members.</summary>
    public static Action<object, object> Compile(Type type, IReadOnlyList<Member> members)
    {
        var from = Expression.Parameter(typeof(object));
        var to = Expression.Parameter(typeof(object));
        var steps = new List<Expression>();
        foreach (var member in members)
        {
            if (typeof(ListenerList).IsAssignableFrom(member.Type))
            {
                steps.Add(Expression.Call(((Action<ListenerList, ListenerList>)ListenerList.CopyBound).Method, member.On(from), member.On(to)));
                continue;
            }
            if (!member.CanWrite || type.IsValueType)
                continue;
            var copier = (Delegate?)typeof(Copier<>).MakeGenericType(member.Type).GetField(nameof(Copier<>.Copy))!.GetValue(null);
            Expression value = member.On(from);
            if (copier is not null)
                value = Expression.Invoke(Expression.Constant(copier), value);
            steps.Add(Expression.Assign(member.On(to), value));
        }
        return steps.Count == 0 ? static (_, _) => { } : Expression.Lambda<Action<object, object>>(Expression.Block(steps), from, to).Compile();
    }

    /// <summary>Null where the value itself can be handed over.</summary>
    internal static Delegate? Find(Type type)
    {
        string helper;
        Type[] arguments = [type];
        if (type.IsArray)
            (helper, arguments) = (nameof(CopyArray), [type.GetElementType()!]);
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            (helper, arguments) = (nameof(CopyList), type.GetGenericArguments());
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            (helper, arguments) = (nameof(CopyMap), type.GetGenericArguments());
        else if (type.IsInterface || typeof(IMortal).IsAssignableFrom(type))
            helper = nameof(CopyReference);
        else if (IsShared(type))
            return null;
        else
            helper = type.IsValueType ? nameof(CopyStruct) : nameof(CopyData);
        var method = typeof(Copying).GetMethod(helper, Helpers)!.MakeGenericMethod(arguments);
        return method.CreateDelegate(typeof(Func<,>).MakeGenericType(type, type));
    }

    private static bool IsShared(Type type) =>
        type.IsPrimitive || type.IsEnum || type.Namespace is "System" || type.Namespace?.StartsWith("System.", StringComparison.Ordinal) == true
        || typeof(Delegate).IsAssignableFrom(type) || AssetKinds.IsAsset(type)
        || (type.IsValueType && !(bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!
            .MakeGenericMethod(type).Invoke(null, null)!);

    private static T CopyReference<T>(T value) => (T)(object?)(value switch
    {
        SceneObject o => o.Twin ?? o.Alive(),
        Component c => c.Twin ?? c.Alive(),
        _ => value,
    })!;

    private static T[]? CopyArray<T>(T[]? source)
    {
        if (source is null)
            return null;
        var copy = (T[])source.Clone();
        if (Copier<T>.Copy is { } copier)
        {
            for (int i = 0; i < copy.Length; i++)
                copy[i] = copier(copy[i]);
        }
        return copy;
    }

    private static List<T>? CopyList<T>(List<T>? source)
    {
        if (source is null)
            return null;
        var copy = new List<T>(source);
        if (Copier<T>.Copy is { } copier)
        {
            for (int i = 0; i < copy.Count; i++)
                copy[i] = copier(copy[i]);
        }
        return copy;
    }

    private static Dictionary<TKey, TValue>? CopyMap<TKey, TValue>(Dictionary<TKey, TValue>? source) where TKey : notnull
    {
        if (source is null)
            return null;
        var copy = new Dictionary<TKey, TValue>(source, source.Comparer);
        if (Copier<TValue>.Copy is { } copier)
        {
            foreach (var (key, value) in source)
                copy[key] = copier(value);
        }
        return copy;
    }

    private static T CopyData<T>(T source)
    {
        if (source is null)
            return source;
        object copy = ShallowCopy(source);
        Members.Of(copy.GetType()).Copy(source, copy);
        return (T)copy;
    }

    private static T CopyStruct<T>(T source)
    {
        object copy = source!;
        foreach (var member in Members.Of(typeof(T)).All)
        {
            if (member.CanWrite && Find(member.Type) is { } copier)
                member.Set(copy, copier.DynamicInvoke(member.Get(copy)));
        }
        return (T)copy;
    }
}

/// <summary>The way to copy values of one type, looked up once.</summary>
internal static class Copier<T>
{
    public static readonly Func<T, T>? Copy = (Func<T, T>?)Copying.Find(typeof(T));
}
