using System.Globalization;
using CsvHelper;
using CsvHelper.Configuration;

namespace ContentBuilder.Texts;

/// <summary>The texts of the game, a file for each language with lines of a text and its key. All languages must know the same keys.</summary>
public static class TextTables
{
    private static readonly CsvConfiguration Form = new(CultureInfo.InvariantCulture)
    {
        HasHeaderRecord = false,
        AllowComments = true,
    };

    public static void Build(IReadOnlyList<string> files, Written written)
    {
        var errors = new List<ContentError>();
        var tables = files.ToDictionary(file => file, file => Read(file, errors));
        var keys = tables.Values.SelectMany(table => table.Keys).Distinct().ToArray();
        foreach (var (file, table) in tables)
            foreach (var key in keys.Where(key => !table.ContainsKey(key)))
            {
                var (other, line) = tables.Where(t => t.Value.ContainsKey(key)).Select(t => (t.Key, t.Value[key])).First();
                errors.Add(new ContentError(file, 0, $"The text \"{key}\" is missing; {Path.GetFileName(other)} has it in line {line}."));
            }
        if (errors.Count > 0)
            throw new AggregateException(errors);
        foreach (var file in files)
            File.Copy(file, written.PathOf("localization/" + Path.GetFileName(file)), overwrite: true);
    }

    /// <returns>Keys and their lines.</returns>
    private static Dictionary<string, int> Read(string file, List<ContentError> errors)
    {
        var keys = new Dictionary<string, int>();
        var form = Form with
        {
            BadDataFound = bad => errors.Add(new ContentError(file, bad.Context.Parser!.RawRow, "A double quote stands alone; texts with quotes stand in double quotes, with each quote inside doubled.")),
        };
        using var csv = new CsvParser(File.OpenText(file), form);
        while (csv.Read())
        {
            if (csv.Record is not [_, var key])
                errors.Add(new ContentError(file, csv.RawRow, $"A line is a text, a comma and its key, not {csv.Count} parts; texts with commas or quotes stand in double quotes."));
            else if (string.IsNullOrWhiteSpace(key))
                errors.Add(new ContentError(file, csv.RawRow, "The key is missing."));
            else if (!keys.TryAdd(key.Trim(), csv.RawRow))
                errors.Add(new ContentError(file, csv.RawRow, $"\"{key}\" stands in line {keys[key.Trim()]} already."));
        }
        return keys;
    }
}
