using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using CsvHelper;
using CsvHelper.Configuration;

namespace ContentBuilder.Texts;

/// <summary>
/// The texts of the game: for each language files of its name, here or in folders, with lines of a text and its key. All languages
/// must know the same keys.
/// </summary>
public static partial class TextTables
{
    private static readonly CsvConfiguration Form = new(CultureInfo.InvariantCulture)
    {
        HasHeaderRecord = false,
        AllowComments = true,
    };

    public static void Build(IReadOnlyList<string> files, Written written)
    {
        var errors = new List<ContentError>();
        var languages = files.GroupBy(file => Path.GetFileName(file)).ToDictionary(language => language.Key, language => Read(language, errors));
        foreach (var (key, (file, line)) in languages.Values.SelectMany(texts => texts).DistinctBy(text => text.Key))
            foreach (var (language, _) in languages.Where(other => !other.Value.ContainsKey(key)))
                errors.Add(new ContentError(Path.Combine(Path.GetDirectoryName(file)!, language), 0, $"The text \"{key}\" is missing; {Path.GetFileName(file)} has it in line {line}."));
        if (errors.Count > 0)
            throw new AggregateException(errors);
        foreach (var language in files.GroupBy(file => Path.GetFileName(file)))
            File.WriteAllLines(written.PathOf("localization/" + language.Key), language.SelectMany(File.ReadLines));
    }

    /// <summary>The texts that templates name must exist.</summary>
    public static void CheckTemplates(IReadOnlyList<string> files, IEnumerable<string> templates)
    {
        var keys = ReadOne(files);
        ContentError[] errors =
        [
            .. from file in templates.AsParallel()
               from attribute in XDocument.Load(file, LoadOptions.SetLineInfo).Descendants().Attributes("localizationKey")
               where attribute.Value.Length > 0 && !keys.ContainsKey(attribute.Value)
               select new ContentError(file, ((IXmlLineInfo)attribute).LineNumber, $"There is no text \"{attribute.Value}\"."),
        ];
        if (errors.Length > 0)
            throw new AggregateException(errors);
    }

    /// <summary>Those that records name, too: a name with a point is that of a text when other texts begin with the same word.</summary>
    public static void CheckRecords(IReadOnlyList<string> files, IEnumerable<string> records)
    {
        var keys = ReadOne(files);
        var families = keys.Keys.Select(FamilyOf).ToHashSet();
        ContentError[] errors =
        [
            .. from file in records.AsParallel()
               from line in File.ReadLines(file).Index()
               from quoted in Quoted().Matches(line.Item)
               let name = quoted.Groups[1].Value
               where !keys.ContainsKey(name) && families.Contains(FamilyOf(name))
               select new ContentError(file, line.Index + 1, $"There is no text \"{name}\"."),
        ];
        if (errors.Length > 0)
            throw new AggregateException(errors);
    }

    /// <summary>One language tells of all.</summary>
    private static Dictionary<string, (string File, int Line)> ReadOne(IReadOnlyList<string> files) =>
        Read(files.Where(file => Path.GetFileName(file) == Path.GetFileName(files[0])), []);

    private static string FamilyOf(string name) => name.Split('.')[0];

    [GeneratedRegex("""["]([\w-]+(?:\.[\w-]+)+)["]""")]
    private static partial Regex Quoted();

    /// <returns>Keys and where they stand.</returns>
    private static Dictionary<string, (string File, int Line)> Read(IEnumerable<string> files, List<ContentError> errors)
    {
        var keys = new Dictionary<string, (string File, int Line)>();
        foreach (var file in files)
        {
            var form = Form with
            {
                BadDataFound = bad => errors.Add(new ContentError(file, bad.Context.Parser!.RawRow,
                    "A double quote stands alone; texts with quotes stand in double quotes, with each quote inside doubled.")),
            };
            using var csv = new CsvParser(File.OpenText(file), form);
            while (csv.Read())
            {
                if (csv.Record is not [_, var key])
                    errors.Add(new ContentError(file, csv.RawRow, $"A line is a text, a comma and its key, not {csv.Count} parts; texts with commas or quotes stand in double quotes."));
                else if (string.IsNullOrWhiteSpace(key))
                    errors.Add(new ContentError(file, csv.RawRow, "The key is missing."));
                else if (!keys.TryAdd(key.Trim(), (file, csv.RawRow)))
                    errors.Add(new ContentError(file, csv.RawRow, $"\"{key}\" stands in line {DescribePlace(keys[key.Trim()], file)}."));
            }
        }
        return keys;

        static string DescribePlace((string File, int Line) first, string file) => $"{first.Line} {(first.File == file ? "already" : "of " + first.File)}";
    }
}
