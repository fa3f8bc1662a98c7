namespace Kernova.Extensions;

public static class GenericsExtension
{
    /// <summary>The generic arguments of the type and then of its base types.</summary>
    public static List<Type> GetAllGenericAttributes(this Type type) =>
        [.. type.SelfAndBases().Where(static t => t.IsGenericType).SelectMany(static t => t.GetGenericArguments())];

    public static bool IsChildOfGeneric(this Type type, Type definition) =>
        type.SelfAndBases().Any(t => (t.IsGenericType ? t.GetGenericTypeDefinition() : t) == definition);

    /// <summary>Upwards, without the root object type.</summary>
    internal static IEnumerable<Type> SelfAndBases(this Type type)
    {
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
            yield return t;
    }
}

public static class TypeExtension
{
    /// <summary>"Pair&lt;A, List&lt;C>>".</summary>
    public static string GetReadableName(this Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(GetReadableName))}>"
        : type.Name;

    public static bool IsA(this Type type, Type toBe)
    {
        if (!toBe.IsGenericTypeDefinition)
            return toBe.IsAssignableFrom(type);
        var candidates = toBe.IsInterface ? type.GetInterfaces().Prepend(type) : type.SelfAndBases();
        return candidates.Any(t => t.IsGenericType && t.GetGenericTypeDefinition() == toBe);
    }
}
