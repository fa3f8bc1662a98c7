using System.Globalization;
using System.Text;
using System.Xml.Linq;

namespace ContentBuilder.Licences;

/// <summary>The licences of all that a published game brings along, in one text.</summary>
public static class LicenceFile
{
    /// <summary>What no package tells of itself.</summary>
    private static readonly Work[] Others =
    [
        new("Open Sans", "Copyright 2020 The Open Sans Project Authors (https://github.com/googlefonts/opensans)", "OFL-1.1"),
        new("SDL 3", "Copyright (C) 1997-2026 Sam Lantinga <slouken@libsdl.org>", "Zlib"),
    ];

    private static readonly Dictionary<string, string> Unnamed = new() { ["K4os.Compression.LZ4"] = "MIT" };

    /// <param name="packages">Folders as the package manager has unpacked them.</param>
    public static string Write(IEnumerable<string> packages)
    {
        var folders = packages.Where(Directory.Exists).Distinct().ToArray();
        var text = new StringBuilder("Mirel is made with the work of others, who give it away under these licences.\n");
        foreach (var licence in folders.Select(Read).Concat(Others).GroupBy(static work => work.Licence).OrderBy(static licence => licence.Key, StringComparer.Ordinal))
        {
            text.Append(CultureInfo.InvariantCulture, $"\n\n==== {licence.Key} ====\n\n");
            text.AppendJoin('\n', licence.Select(static work => $"{work.Name}: {work.Copyright}").Order(StringComparer.OrdinalIgnoreCase));
            text.Append(CultureInfo.InvariantCulture, $"\n\n{TextOf(licence.Key)}");
        }
        // Libraries of .NET each bring the notices that were due in their time: the longest ones have all.
        var notices = folders.SelectMany(static folder => Directory.GetFiles(folder, "THIRD-PARTY-NOTICES*")).Select(File.ReadAllText).MaxBy(static notice => notice.Length);
        return $"{text}\n\n==== Works within .NET ====\n\n{notices}".ReplaceLineEndings("\n");
    }

    private static Work Read(string package)
    {
        var about = XDocument.Load(Directory.GetFiles(package, "*.nuspec").Single()).Descendants().Where(static element => !element.HasElements)
            .ToLookup(static element => element.Name.LocalName, static element => element.Value);
        var name = about["id"].First();
        // Some leave the choice, and some have a copy of the first one in a file.
        var licence = about["license"].SelectMany(static names => names.Split(" OR ")).Select(static name => name == "LICENSE.TXT" ? "MIT" : name).FirstOrDefault(IsKnown)
            ?? Unnamed.GetValueOrDefault(name)
            ?? throw new ContentError(package, 0, $"The licence of {name} isn't among those in tools/ContentBuilder/Licences.");
        return new Work(name, about["copyright"].Concat(about["authors"]).First(), licence);
    }

    private static bool IsKnown(string licence) => typeof(LicenceFile).Assembly.GetManifestResourceInfo(licence) is not null;

    private static string TextOf(string licence)
    {
        using var reader = new StreamReader(typeof(LicenceFile).Assembly.GetManifestResourceStream(licence)!);
        return reader.ReadToEnd();
    }

    private sealed record Work(string Name, string Copyright, string Licence);
}
