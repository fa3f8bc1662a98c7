using Newtonsoft.Json;

namespace ContentBuilder.Packs;

/// <summary>Windows as packages, so that a server can replace single ones: one for each, and one for what they share.</summary>
public static class WindowPackages
{
    public const string Archive = "gui_bundles.why";
    private const string Shared = "art/widgets";

    /// <param name="templates">The files below "templates".</param>
    /// <returns>The record that tells which package holds which window.</returns>
    public static string Write(Workshop workshop, IReadOnlyList<string> templates, string draft, Written written)
    {
        var packages = Path.Combine(draft, "packages");
        var windows = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var file in templates.Where(file => workshop.NameOf(file, "templates").StartsWith("UI/", StringComparison.Ordinal)))
        {
            var key = workshop.NameOf(file, "templates/UI");
            windows.Add(key, Pack("GUI/" + key, [file], Shared));
        }
        var shared = Pack(Shared, [.. templates.Where(file => workshop.NameOf(file, "templates").StartsWith("ui/", StringComparison.Ordinal))]);
        PackFiles.WriteArchive(packages, written.PathOf(Archive));
        var record = Path.Combine(draft, "ui_prefabs.json");
        File.WriteAllText(record, JsonConvert.SerializeObject(new { bundles = windows, art_bundles = new[] { shared } }));
        return record;

        object Pack(string name, string[] files, params string[] dependencies)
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
            return new { bundle = name, hash = PackFiles.Md5Of(package), crc = (uint)PackFiles.CrcOf(package), dependencies, isUpdate = false, preloadPriority = 0 };
        }
    }
}
