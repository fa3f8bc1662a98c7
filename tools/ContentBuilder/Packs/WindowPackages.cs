using ContentBuilder.Configs;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Packs;

/// <summary>Windows as packages, so that a server can replace single ones: one for each, and one for what they share.</summary>
public static class WindowPackages
{
    private const string Archive = "gui_bundles.why";
    private const string Folder = "UI/";
    private const string Shared = "art/widgets";

    /// <param name="templates">The files below "templates".</param>
    /// <returns>The record that tells which package holds which window; none where there are no windows.</returns>
    public static IEnumerable<ConfigRecord> Write(Workshop workshop, IReadOnlyList<string> templates, Written written)
    {
        var (windows, parts) = Read();
        if (windows.Length == 0)
            return [];
        var draft = Directory.CreateTempSubdirectory("windows-").FullName;
        try
        {
            var packages = Path.Combine(draft, "packages");
            var bundles = new JObject(windows.Select(file => workshop.NameOf(file, "templates/UI")).Zip(windows, (key, file) => new JProperty(key, Pack("GUI/" + key, [file], Shared))));
            var shared = Pack(Shared, parts);
            PackFiles.WriteArchive(packages, written.PathOf(Archive));
            return [new ConfigRecord("configs/ui_prefabs", Archive, new JObject { ["bundles"] = bundles, ["art_bundles"] = new JArray(shared) })];

            JObject Pack(string name, string[] files, params string[] dependencies)
            {
                var content = Path.Combine(draft, "content", name);
                foreach (var file in files)
                {
                    var copy = Path.Combine(content, workshop.NameOf(file, "templates") + ".xml");
                    Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                    File.Copy(file, copy);
                }
                var package = Path.Combine(packages, name);
                Directory.CreateDirectory(Path.GetDirectoryName(package)!);
                PackFiles.WritePackage(content, package);
                return new JObject
                {
                    ["bundle"] = name,
                    ["hash"] = PackFiles.Md5Of(package),
                    ["crc"] = (uint)PackFiles.CrcOf(package),
                    ["dependencies"] = new JArray(dependencies),
                };
            }
        }
        finally
        {
            Directory.Delete(draft, recursive: true);
        }

        // A window has the name of its setup, with a dot.
        (string[] Windows, string[] Parts) Read()
        {
            var all = templates.Where(file => workshop.NameOf(file, "templates").StartsWith(Folder, StringComparison.Ordinal))
                .ToLookup(static file => Path.GetFileNameWithoutExtension(file).Contains('.'));
            return ([.. all[true]], [.. all[false]]);
        }
    }
}
