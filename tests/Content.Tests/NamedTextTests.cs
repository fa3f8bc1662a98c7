using System.Text.RegularExpressions;
using Kernova.Utils;

/// <summary>The build knows which texts templates name, but not what code does.</summary>
public partial class NamedTextTests
{
    /// <summary>They only look like names of texts.</summary>
    private static readonly string[] Others = ["comics.json", "games.player"];

    [Fact]
    public void Texts_that_code_names_are_there()
    {
        HashSet<string> texts =
        [
            .. Directory.GetFiles(SourceTree.Path("content/localization"), "English.csv", SearchOption.AllDirectories)
                .SelectMany(static file => LocalizationCSVParser.ParseToDictionary(File.ReadAllText(file)).Keys),
        ];
        var families = texts.Select(FamilyOf).ToHashSet();
        string[] missing =
        [
            .. from file in Directory.GetFiles(SourceTree.Path("src/Mirel"), "*.cs", SearchOption.AllDirectories).AsParallel().AsOrdered()
               from line in File.ReadLines(file).Index()
               where !line.Item.TrimStart().StartsWith("//", StringComparison.Ordinal)
               from quoted in Quoted().Matches(line.Item)
               let name = quoted.Groups["name"].Value
               where quoted.Groups["asked"].Success || (name.Contains('.') && families.Contains(FamilyOf(name)))
               // Of some, code adds the rest.
               where !texts.Contains(name) && !texts.Any(text => text.StartsWith(name + ".", StringComparison.Ordinal)) && !Others.Contains(name)
               select $"{file}({line.Index + 1}): There is no text \"{name}\".",
        ];
        Assert.True(missing.Length == 0, string.Join('\n', missing));
    }

    private static string FamilyOf(string name) => name.Split('.')[0];

    [GeneratedRegex("""(?<asked>Localization\.String\()?(?<!\$)"(?<name>[\w.-]+)["]""")]
    private static partial Regex Quoted();
}
