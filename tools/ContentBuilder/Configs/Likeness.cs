using System.Collections;
using System.Reflection;

namespace ContentBuilder.Configs;

/// <summary>Compares two objects by everything that they hold.</summary>
public static class Likeness
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <returns>The way to the first difference, such as "Tasks[2].Item"; null when there is none.</returns>
    public static string? FindDifference(object? one, object? other)
    {
        if (one is null || other is null || one.GetType() != other.GetType())
            return one == other ? null : "";
        if (one is string || one.GetType() is { IsPrimitive: true } or { IsEnum: true })
            return one.Equals(other) ? null : "";
        return one is IEnumerable list ? InItems([.. list], [.. (IEnumerable)other]) : InFields(one, other);
    }

    private static string? InItems(object?[] some, object?[] others)
    {
        if (some.Length != others.Length)
            return "";
        for (var i = 0; i < some.Length; i++)
        {
            if (FindDifference(some[i], others[i]) is { } difference)
                return Join($"[{i}]", difference);
        }
        return null;
    }

    private static string? InFields(object one, object other)
    {
        for (var type = one.GetType(); type is not null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(Own))
            {
                if (FindDifference(field.GetValue(one), field.GetValue(other)) is { } difference)
                    return Join(NameOf(field), difference);
            }
        }
        return null;
    }

    /// <summary>Fields that the compiler makes are called "&lt;Item&gt;k__BackingField".</summary>
    private static string NameOf(FieldInfo field) => field.Name.TrimStart('<').Split('>')[0];

    private static string Join(string first, string rest) => rest is "" or ['[', ..] ? first + rest : $"{first}.{rest}";
}
