/*
 * Turns one report, given as its type and query values, into a single line of text. Tell puts the
 * name parts first, then the amount, then the remaining pairs as facts, and ReadData adds the
 * pairs packed inside the report's "data" value.
 */
using System.Text;
using System.Text.Json;

/// <summary>A report as somebody reads it: "receive inventory currency crystals ×50: balance 100, origin prize".</summary>
public static class ReportWords
{
    /// <summary>What all reports have.</summary>
    private static readonly string[] Common = ["n", "st1", "st2", "st3", "v", "data", "ts", "s", "k"];

    /// <summary>
    /// Left out of the unpacked "data" only; the same keys directly in the query would still be
    /// told.
    /// </summary>
    private static readonly string[] CommonData = ["sn", "ver", "sync_ts"];

    public static string Tell(string type, IReadOnlyDictionary<string, string> report)
    {
        // The first four entries of Common are the name parts, so their order there is the order
        // of the words.
        string[] names = [.. Common[..4].Select(report.GetValueOrDefault).OfType<string>().Where(static name => name.Length > 0)];
        var text = new StringBuilder(type is "evt" && names.Length > 0 ? "" : type + " ").AppendJoin(' ', names);
        if (report.TryGetValue("v", out string? value))
            text.Append(names.Length > 0 ? " " : "").Append('×').Append(value);
        string[] facts = [.. report.Where(static pair => !Common.Contains(pair.Key)).Concat(ReadData(report)).Select(static pair => $"{pair.Key} {pair.Value}")];
        return facts.Length == 0 ? text.ToString() : text.ToString().TrimEnd() + ": " + string.Join(", ", facts);
    }

    /// <summary>
    /// Expects Base64 of UTF-8 JSON, one flat object with string values; without "data" there are
    /// no pairs.
    /// </summary>
    private static IEnumerable<KeyValuePair<string, string>> ReadData(IReadOnlyDictionary<string, string> report) =>
        report.TryGetValue("data", out string? data)
            ? JsonSerializer.Deserialize<Dictionary<string, string>>(Encoding.UTF8.GetString(Convert.FromBase64String(data)))!.Where(static pair => !CommonData.Contains(pair.Key))
            : [];
}
