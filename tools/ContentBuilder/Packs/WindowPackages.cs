using System.Text;
using ContentBuilder.Configs;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Packs;

/// <summary>Windows as packages, so that a server can replace single ones: one for each, and one for what they share.</summary>
public static class WindowPackages
{
    private const string Archive = "gui_bundles.why";
    private const string Record = "configs/ui_prefabs";
    private const string Folder = "UI/";
    private const string Shared = "art/widgets";

    /// <param name="templates">The files below "templates".</param>
    /// <returns>The record that tells which package holds which window; none where there are no windows.</returns>
    public static IEnumerable<ConfigRecord> Write(Workshop workshop, IReadOnlyList<string> templates, Written written)
    {
        if (!Split(workshop, templates).Contains(true))
            return [];
        var draft = Directory.CreateTempSubdirectory("windows-").FullName;
        try
        {
            var packages = Path.Combine(draft, "packages");
            var record = Pack(workshop, templates, Path.Combine(draft, "content"), packages);
            PackFiles.WriteArchive(packages, written.PathOf(Archive));
            return [new ConfigRecord(Record, Archive, record)];
        }
        finally
        {
            Directory.Delete(draft, recursive: true);
        }
    }

    /// <summary>Packs the windows that look different in a variant, with the pictures that it brings along.</summary>
    /// <param name="game">The built content of the game. The variant has only what differs.</param>
    /// <param name="draft">Folder for the work.</param>
    /// <param name="output">Gets the packages.</param>
    /// <returns>The record of all windows as the variant has them; none when it has the same as the game.</returns>
    public static IEnumerable<ConfigRecord> WriteVariant(Workshop variant, string game, string draft, string output)
    {
        var templates = variant.Files("templates", "*.xml");
        var pictures = new Workshop(variant.Source, Path.Combine(draft, "content", Shared), Path.Combine(draft, "stamps"));
        Build.AddPictures(pictures);
        if (pictures.Run() is { Count: > 0 } errors)
            throw new AggregateException(errors);
        if (templates.Count + pictures.Built().Length == 0)
            return [];

        var whole = new Workshop(Path.Combine(draft, "source"), ".", ".");
        CopyAll(Path.Combine(game, Folder), Path.Combine(whole.Source, "templates", Folder));
        CopyAll(Path.Combine(variant.Source, "templates"), Path.Combine(whole.Source, "templates"));
        var record = Pack(whole, whole.Files("templates", "*.xml"), Path.Combine(draft, "content"), output);
        var known = PackagesOf(JObject.Parse(Encoding.UTF8.GetString(ConfigPack.Read(game)[Record]))).ToDictionary(static package => (string)package["bundle"]!);
        foreach (var package in PackagesOf(record))
        {
            var name = (string)package["bundle"]!;
            if (JToken.DeepEquals(package, known.GetValueOrDefault(name)))
                File.Delete(Path.Combine(output, name));
            else
                package["isUpdate"] = true;
        }
        return [new ConfigRecord(Record, variant.Source, record)];
    }

    private static IEnumerable<JObject> PackagesOf(JObject record) =>
        record["bundles"]!.Children<JProperty>().Select(static window => window.Value).Concat(record["art_bundles"]!).Cast<JObject>();

    private static void CopyAll(string source, string target)
    {
        if (!Directory.Exists(source))
            return;
        foreach (var file in Directory.GetFiles(source, "*.xml", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(target, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }

    /// <param name="drafts">May have a folder with pictures for a package, by its name.</param>
    /// <returns>Which package holds which window.</returns>
    private static JObject Pack(Workshop workshop, IReadOnlyList<string> templates, string drafts, string packages)
    {
        var files = Split(workshop, templates);
        string[] windows = [.. files[true]], parts = [.. files[false]];
        var bundles = new JObject(windows.Select(file => workshop.NameOf(file, "templates/UI")).Zip(windows, (key, file) => new JProperty(key, PackOne("GUI/" + key, [file], Shared))));
        return new JObject { ["bundles"] = bundles, ["art_bundles"] = new JArray(PackOne(Shared, parts)) };

        JObject PackOne(string name, string[] files, params string[] dependencies)
        {
            var pictures = Path.Combine(drafts, name);
            var content = files.Select(file => (workshop.NameOf(file, "templates") + ".xml", file));
            var package = Path.Combine(packages, name);
            Directory.CreateDirectory(Path.GetDirectoryName(package)!);
            PackFiles.WritePackage(Directory.Exists(pictures) ? [.. PackFiles.FilesOf(pictures), .. content] : content, package);
            return new JObject
            {
                ["bundle"] = name,
                ["hash"] = PackFiles.Md5Of(package),
                ["crc"] = (uint)PackFiles.CrcOf(package),
                ["dependencies"] = new JArray(dependencies),
            };
        }
    }

    /// <returns>Windows, by true, and what they are made of. A window has the name of its setup, with a dot.</returns>
    private static ILookup<bool, string> Split(Workshop workshop, IReadOnlyList<string> templates) =>
        templates.Where(file => workshop.NameOf(file, "templates").StartsWith(Folder, StringComparison.Ordinal))
            .ToLookup(static file => Path.GetFileNameWithoutExtension(file).Contains('.'));
}
