/*
 * Gathers stateless helpers for text: filled checks, wildcard and fuzzy matching, edit distance,
 * natural sorting, and names of delegates and properties for logs. The two AlphaNumericSort
 * overloads rely on AlphaNumericComparer, which finds the first difference and lets NumberAround
 * read the number there. Many helpers accept null and answer with a fallback text, false or null,
 * but the matching, distance and sorting methods need real strings.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Linq.Expressions;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Kernova.Extensions;

public static class StringExtension
{
    public static bool IsFilled([NotNullWhen(true)] this string? text) => !string.IsNullOrEmpty(text);

    public static bool Filled([NotNullWhen(true)] this string? text) => !string.IsNullOrEmpty(text);

    /// <summary>
    /// Setting the length to zero empties the builder for reuse; a null builder is ignored.
    /// </summary>
    public static void Clear(this StringBuilder? builder) => builder?.Length = 0;

    /// <summary>Lower-case hexadecimal digest of the UTF-8 bytes; null for an empty text.</summary>
    public static string? getMD5(this string? text) =>
        text.IsFilled() ? Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text))) : null;

    public static string JoinVStrings(string separator, params string?[] texts) => string.Join(separator, texts);

    /// <summary>Whether the whole input fits a pattern with * and ?, whatever the case.</summary>
    public static bool Matches(this string pattern, string input)
    {
        // Escaping comes first so that dots and brackets in the pattern stay literal; only then
        // are the escaped wildcards turned into regex ones. "a*.txt" becomes "^a.*\.txt$".
        string expression = "^" + Regex.Escape(pattern).Replace(@"\*", ".*").Replace(@"\?", ".") + "$";
        return Regex.IsMatch(input, expression, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }

    public static string RemoveSpaces(this string text) => text.Replace("\t", "").Replace(" ", "");

    public static string RemoveLinebreaks(this string text) => text.Replace("\n", "").Replace("\r", "");

    public static string Capitalize(this string? text)
    {
        // Only the first character changes: "  heLLo " gives "HeLLo", and null or blank text gives
        // an empty one.
        string trimmed = text?.Trim() ?? "";
        return trimmed.Length == 0 ? "" : char.ToUpperInvariant(trimmed[0]) + trimmed[1..];
    }

    /// <summary>Whether the characters of the part occur in this order, not necessarily side by side.</summary>
    public static bool ContainsPartial(this string? text, string? part)
    {
        if (!text.IsFilled() || !part.IsFilled())
            return false;
        int found = 0;
        foreach (char c in text)
        {
            // The index moves on only after a hit, so "ivt" is found in "Inventory" through I, v
            // and t.
            if (char.ToLowerInvariant(c) == char.ToLowerInvariant(part[found]) && ++found == part.Length)
                return true;
        }
        return false;
    }

    /// <summary>Edits between two texts, a swap of neighbours counting as one; int.MaxValue beyond the threshold.</summary>
    public static int DamerauLevenshteinDistance(this string source, string target, int threshold)
    {
        // Each edit changes the length by one at most, so the length difference is a lower bound
        // for the distance.
        if (int.Abs(source.Length - target.Length) > threshold)
            return int.MaxValue;
        // The distance is the same both ways; putting the shorter text across keeps the three rows
        // small.
        if (source.Length > target.Length)
            Swap(ref source, ref target);

        int width = source.Length;
        // Row zero: reaching a prefix of i characters from an empty text takes i edits. The
        // rotation at the top of the loop makes it the previous row and reuses the oldest array
        // for the new one.
        int[] current = [.. Enumerable.Range(0, width + 1)];
        int[] previous = new int[width + 1];
        int[] beforePrevious = new int[width + 1];
        for (int j = 1; j <= target.Length; j++)
        {
            (current, previous, beforePrevious) = (beforePrevious, current, previous);
            int least = current[0] = j;
            for (int i = 1; i <= width; i++)
            {
                int cost = source[i - 1] == target[j - 1] ? 0 : 1;
                int cell = int.Min(int.Min(current[i - 1], previous[i]) + 1, previous[i - 1] + cost);
                // The swap of neighbours reaches back two rows and two columns: "ab" to "ba" costs
                // 0 + 1 = 1, where two replacements would cost 2.
                if (i > 1 && j > 1 && source[i - 2] == target[j - 1] && source[i - 1] == target[j - 2])
                    cell = int.Min(cell, beforePrevious[i - 2] + cost);
                current[i] = cell;
                least = int.Min(least, cell);
            }
            // Later rows can't fall below the least cell of this one, so the search may end here.
            if (least > threshold)
                return int.MaxValue;
        }
        return current[width] <= threshold ? current[width] : int.MaxValue;
    }

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    public static bool IsNumber(this char c) => char.IsAsciiDigit(c);

    /// <summary>Natural order: "item2" comes before "item10".</summary>
    public static int AlphaNumericComparer(string s1, string s2)
    {
        int shorter = int.Min(s1.Length, s2.Length);
        for (int i = 0; i < shorter; i++)
        {
            if (s1[i] == s2[i])
                continue;
            // Where neither text has a digit at the first difference, the invariant culture orders
            // the whole texts.
            if (!s1[i].IsNumber() && !s2[i].IsNumber())
                return CultureInfo.InvariantCulture.CompareInfo.Compare(s1, s2);
            // Steps back to where the number begins, since the difference may lie inside it. The
            // texts are equal up to i, so one start serves both: "item12" and "item10" differ at
            // index 5, but 12 and 10 are compared from index 4.
            int start = i;
            while (start > 0 && s1[start - 1].IsNumber())
                start--;
            return NumberAround(s1, start, i).CompareTo(NumberAround(s2, start, i));
        }
        // One text is the beginning of the other, or they are equal; the shorter comes first.
        return s1.Length.CompareTo(s2.Length);
    }

    public static void AlphaNumericSort(this List<string> list) => list.Sort(AlphaNumericComparer);

    /// <summary>
    /// The key function runs twice for each comparison, so it should be cheap and give the same
    /// answer throughout the sort.
    /// </summary>
    public static void AlphaNumericSort<T>(this List<T> list, Func<T, string> key) =>
        list.Sort((a, b) => AlphaNumericComparer(key(a), key(b)));

    public static string NameOrNull(this SceneObject? sceneObject, string fallback) => sceneObject.Alive()?.Name ?? fallback;

    public static string GetActionName(this Action? action) => action?.Method.Name ?? "null";

    public static string GetFunctionName<T>(this Func<T>? function) => function?.Method.Name ?? "null";

    public static string ToFuncListString<T>(this Func<T>? function, EToString flags)
    {
        if (function is null)
            return "{}";
        // A combined delegate lists each of its targets, in the order of invocation.
        var names = function.GetInvocationList().Select(target =>
            (flags.Has(EToString.IncludeType) ? target.Method.DeclaringType?.Name + "." : "") + target.Method.Name);
        return "{" + string.Join(", ", names) + "}";
    }

    public static string GetPropertyName<T>(Expression<Func<T>>? property)
    {
        if (property is null)
            return "null";
        // The body must be the member access itself. If T forces a conversion, as when an int
        // property is read through Func<object>, the body is a conversion and this throws.
        return property.Body is MemberExpression access
            ? access.Member.Name
            : throw new ArgumentException("You must pass a lambda of the form: '() => Class.Property' or '() => object.Property'");
    }

    public static string ToDescriptiveString(this Action? callback) =>
        callback is null ? "(null)" : $"{callback.Target?.GetType().Name}.{callback.Method.Name} // {callback}";

    /// <summary>
    /// Reads from start through the digits that follow index; a span that doesn't parse as an int
    /// counts as 0.
    /// </summary>
    private static int NumberAround(string text, int start, int index)
    {
        int end = index + 1;
        while (end < text.Length && text[end].IsNumber())
            end++;
        return int.TryParse(text.AsSpan(start, end - start), out int number) ? number : 0;
    }
}
