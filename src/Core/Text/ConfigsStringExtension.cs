/*
 * Turns named values into log text such as "Hp:5 Owner:null", with EToString flags deciding what
 * is shown. Property renders a single value, and AddProperty and AppendProperty join its result to
 * the text built so far, taking an empty result as nothing to add. Sequences go through
 * CollectionText, which gives a count or a bracketed list; items that print themselves by flags
 * receive the same flags.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Kernova.Utils;

/// <summary>Pieces of debug text: one named value at a time, under the flags of <see cref="EToString"/>.</summary>
public static class ConfigsStringExtension
{
    public const string NULL = "null";

    /// <summary>"Name:value", or an empty text when the flags leave the value out.</summary>
    public static string Property(string propertyName, object? value, EToString flags)
    {
        // The sequence arm must exclude string, which is itself a sequence of characters. Without
        // IncludePropertyName a bare True would tell nothing, so a bool shows by its name: IsOpen
        // gives "IsOpen" or "!IsOpen"; with the flag it gives "IsOpen:True".
        string? text = value switch
        {
            IEnumerable sequence and not string => CollectionText(sequence, flags),
            null when flags.HasNot(EToString.IncludeNullValues) => null,
            null => Emphasize(NULL, flags),
            bool isTrue when flags.HasNot(EToString.IncludePropertyName) => Emphasize(isTrue ? propertyName : "!" + propertyName, flags),
            _ => Emphasize(value.ToString() ?? "", flags),
        };
        // Null here means left out, while an empty text is still a value: with IncludePropertyName
        // it prints as "Name:".
        return text is null ? "" : flags.Has(EToString.IncludePropertyName) ? propertyName + ":" + text : text;
    }

    public static string? AddProperty(this string? str, string propertyName, object? value, EToString flags)
    {
        string property = Property(propertyName, value, flags);
        if (property.Length == 0)
            return str;
        return string.IsNullOrEmpty(str) ? property : str + " " + property;
    }

    [return: NotNullIfNotNull(nameof(sb))]
    public static StringBuilder? AppendProperty(this StringBuilder? sb, string propertyName, object? value, EToString flags)
    {
        // A null builder stays null, so a caller can switch the text off by passing none.
        string property = Property(propertyName, value, flags);
        return property.Length == 0 ? sb : sb?.Append(' ').Append(property);
    }

    public static string Join(params object?[] values) => string.Concat(values.Select(value => value ?? NULL));

    public static string ToString<T>(IEnumerable<T>? list, EToString flags) => ToString((IEnumerable?)list, flags);

    public static string ToString(IEnumerable? list, EToString flags)
    {
        if (list is null)
            return NULL;
        // Null items print as "null" whatever IncludeNullValues says, so positions in the list
        // stay readable. Nested sequences recurse into their own brackets, as in "[1, [2, 3]]".
        return "[" + string.Join(", ", list.Cast<object?>().Select(item => item switch
        {
            null => NULL,
            IToStringWithFlags own => own.ToString(flags),
            IEnumerable sequence and not string => ToString(sequence, flags),
            _ => item.ToString(),
        })) + "]";
    }

    /// <summary>A missing sequence is not empty.</summary>
    public static bool IsEmpty(this IEnumerable? sequence) => sequence is not null && !sequence.Cast<object?>().Any();

    public static int CountEnumerable(this IEnumerable sequence) => sequence.Cast<object?>().Count();

    /// <summary>Its items or their number; null when the flags leave it out.</summary>
    private static string? CollectionText(IEnumerable sequence, EToString flags)
    {
        // A collection knows its count; any other sequence is enumerated to get one.
        if (flags.HasNot(EToString.ExpandCollections))
            return (sequence is ICollection collection ? collection.Count : CountEnumerable(sequence)).ToString(CultureInfo.InvariantCulture);
        return IsEmpty(sequence) && flags.HasNot(EToString.IncludeEmptyCollections) ? null : ToString(sequence, flags);
    }

    private static string Emphasize(string text, EToString flags) => flags.Has(EToString.TextBold) ? "<b>" + text + "</b>" : text;
}
