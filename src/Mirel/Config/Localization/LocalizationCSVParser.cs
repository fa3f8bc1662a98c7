using System.Globalization;
using CsvHelper;
using CsvHelper.Configuration;
using Kernova.Utils.Cryptography;

namespace Kernova.Utils;

/// <summary>
/// Tables of texts: lines of a text, a comma and its key. Of two lines with one key the later counts. A broken line is
/// logged and left out, and reading goes on with the next. Any thread.
/// </summary>
public static class LocalizationCSVParser
{
    private const char COMMA_CHAR = ',';
    private const char QUOTE_CHAR = '"';

    /// <param name="source">Names the table in the log.</param>
    /// <returns>Texts by <see cref="LocalizationKeyHash"/>.</returns>
    public static Dictionary<int, string> ParseToHashDictionary(string? text, string source = "") => Parse(text, source, LocalizationKeyHash.Compute);

    /// <inheritdoc cref="ParseToHashDictionary"/>
    /// <returns>Texts by key.</returns>
    public static Dictionary<string, string> ParseToDictionary(string? text, string source = "") => Parse(text, source, static key => key);

    private static Dictionary<TKey, string> Parse<TKey>(string? text, string source, Func<string, TKey> toKey) where TKey : notnull
    {
        var texts = new Dictionary<TKey, string>();
        if (string.IsNullOrEmpty(text))
            return texts;
        bool isBroken = false;
        var form = new CsvConfiguration(CultureInfo.InvariantCulture)
        {
            HasHeaderRecord = false,
            Delimiter = COMMA_CHAR.ToString(),
            Quote = QUOTE_CHAR,
            Escape = QUOTE_CHAR,
            AllowComments = true,
            BadDataFound = _ => isBroken = true,
        };
        // A stray quote can swallow the lines behind it, so after a broken record a new reader starts at its second line.
        for (int start = 0, line = 1; start < text.Length;)
        {
            using var reader = new CsvParser(new RestOfText(text, start), form);
            int next = text.Length;
            while (reader.Read())
            {
                string value = reader[0];
                string? key = reader.Count > 1 ? reader[1] : null;
                if (key is not null && !isBroken)
                {
                    texts[toKey(key)] = value;
                    continue;
                }
                isBroken = false;
                int first = start + (int)reader.CharCount - reader.RawRecord.Length;
                int end = text.IndexOf('\n', first);
                next = end < 0 ? text.Length : end + 1;
                line += text.AsSpan(start, first - start).Count('\n');
                Log.ErrorThreadSafe($"{source} line {line} is no text with a key and is left out: {text[first..next].TrimEnd()}");
                line++;
                break;
            }
            start = next;
        }
        return texts;
    }

    /// <summary>Reads from a place on without copying what follows.</summary>
    private sealed class RestOfText(string text, int start) : TextReader
    {
        private int _next = start;

        public override int Peek() => _next < text.Length ? text[_next] : -1;

        public override int Read() => _next < text.Length ? text[_next++] : -1;

        public override int Read(char[] buffer, int index, int count)
        {
            count = int.Min(count, text.Length - _next);
            text.CopyTo(_next, buffer, index, count);
            _next += count;
            return count;
        }
    }
}
