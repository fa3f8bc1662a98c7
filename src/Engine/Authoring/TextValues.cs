/*
 * Turns text into a value of a type known at run time. Parse gets a parser from Find and hands it
 * the trimmed text. One shared table starts with strings, vectors and rotations; parsers for
 * enums, nullable and parsable types are built on first use and kept there. A parser's format,
 * argument and overflow exceptions all leave Parse as a FormatException.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Engine;

/// <summary>Values written as text: everything that is <see cref="IParsable{TSelf}"/>, enums, vectors and rotations.</summary>
public static class TextValues
{
    private static readonly char[] Separators = [' ', ',', '\t', '\n', '\r'];

    /// <summary>
    /// A null entry records that a type has no parser, so reflection isn't asked again.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<string, object>?> Parsers = new()
    {
        [typeof(string)] = static text => text,
        [typeof(Vector2)] = static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default,
        [typeof(Vector3)] = static text => ParseVector3(text),
        [typeof(Vector4)] = static text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
        [typeof(Quaternion)] = static text => Angles3D.ToRotation(ParseVector3(text)),
    };

    /// <exception cref="FormatException">The text is no such value.</exception>
    public static object Parse(Type type, string text)
    {
        var parser = Find(type) ?? throw new FormatException($"{type.Name} cannot be written as text");
        try
        {
            return parser(text.Trim());
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException)
        {
            throw new FormatException($"'{text}' is no {type.Name}");
        }
    }

    private static Func<string, object>? Find(Type type) => Parsers.GetOrAdd(type, static t =>
    {
        // A nullable type shares its inner type's parser. The nested GetOrAdd works because the
        // table runs this function outside its locks.
        if (Nullable.GetUnderlyingType(t) is { } inner)
            return Find(inner);
        // Enum.Parse separates flags by commas, so "A|B" is read as "A,B".
        if (t.IsEnum)
            return text => Enum.Parse(t, text.Replace('|', ','), ignoreCase: true);
        if (!Array.Exists(t.GetInterfaces(), i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IParsable<>)))
            return null;
        // T is known only at run time, so reflection closes Parser<T> once and the table keeps the
        // delegate.
        return typeof(TextValues).GetMethod(nameof(Parser), System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic)!
            .MakeGenericMethod(t).CreateDelegate<Func<string, object>>();
    });

    private static object Parser<T>(string text) where T : IParsable<T> => T.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>One number fills all three; two leave z at 0.</summary>
    private static Vector3 ParseVector3(string text)
    {
        float[] n = Numbers(text);
        return n.Length switch
        {
            1 => new Vector3(n[0]),
            2 => new Vector3(n[0], n[1], 0),
            3 => new Vector3(n[0], n[1], n[2]),
            _ => throw new FormatException(),
        };
    }

    /// <summary>One number stands for all.</summary>
    private static float[] Numbers(string text, int count)
    {
        // With a count of 4, "2" gives 2, 2, 2, 2, while "1 2" fails.
        float[] numbers = Numbers(text);
        if (numbers.Length == 1)
            return [.. Enumerable.Repeat(numbers[0], count)];
        return numbers.Length == count ? numbers : throw new FormatException();
    }

    /// <summary>
    /// Separators may be mixed and repeated: "1, 2" gives 1 and 2. Empty text gives an empty array,
    /// which both callers refuse.
    /// </summary>
    private static float[] Numbers(string text) =>
        [.. text.Split(Separators, StringSplitOptions.RemoveEmptyEntries).Select(static part => float.Parse(part, CultureInfo.InvariantCulture))];
}
