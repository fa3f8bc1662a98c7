using System.Reflection;
using ContentBuilder.Configs;

namespace ContentBuilder.Packs;

/// <summary>Lays out what a built game fetches from its content server. Any web server can serve the folder.</summary>
public static class Publishing
{
    private const string VariantPrefix = "ab_";
    private const string VariantsFolder = "abtests";

    /// <summary>The game counts as online when it reads exactly this.</summary>
    private const string ConnectionText = "cdn_avaliable";

    /// <summary>The version of the game in this folder.</summary>
    public static string VersionOf(string game) => AssemblyName.GetAssemblyName(Path.Combine(game, "Mirel.dll")).Version!.ToString(2);

    /// <param name="content">As it lies beside the game.</param>
    /// <param name="number">Version of the game that the content is for.</param>
    /// <param name="output">What other versions of the game need stays in there.</param>
    /// <param name="withUpdate">Players who have this version already get its configs and texts as well.</param>
    public static VersionFile Run(string content, string number, string output, bool withUpdate)
    {
        var version = VersionFile.Read(Path.Combine(content, VersionFile.Name));
        var packs = Directory.CreateDirectory(Path.Combine(output, ClusterPack.PacksFolder)).FullName;

        foreach (var pack in version.ClustersInfo.Values.Select(name => Path.Combine(content, ClusterPack.PacksFolder, name)).Where(File.Exists))
            File.Copy(pack, Path.Combine(packs, Path.GetFileName(pack)), overwrite: true);
        var places = new DirectoryInfo(Path.Combine(content, ClusterPack.PlacesFolder, "Android")) is { Exists: true } folder
            ? folder.GetFiles().Select(place => (place.Name, place.FullName)).OrderBy(place => place.Name, StringComparer.Ordinal).ToArray()
            : [];
        version.Add(ClusterPack.BuiltIn, ClusterPack.Write(ClusterPack.BuiltIn, places, packs));

        var versionPath = Path.Combine(output, VersionFile.Name + number);
        if (withUpdate)
            AddUpdate(version, content, output);
        if (File.Exists(versionPath))
            KeepSettings(version, VersionFile.Read(versionPath));
        File.WriteAllText(Path.Combine(output, "connection"), ConnectionText);
        version.Write(versionPath);
        return version;
    }

    /// <summary>Adds content that only some players get. What the game came with stays in force for all that it doesn't have.</summary>
    /// <param name="source">A folder like "content", with only the records and windows that differ, and pictures for these windows.</param>
    /// <param name="content">As it lies beside the game.</param>
    /// <param name="number">Version of the game that it is for; its content is published already.</param>
    /// <returns>The name that the service for variants tells players by.</returns>
    public static string AddVariant(string name, string source, string content, string number, string output)
    {
        if (!name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-') || name.Length == 0)
            throw new ContentError(source, 0, $"\"{name}\" is no name for a variant: it may have letters, digits, \"_\" and \"-\".");
        var versionPath = Path.Combine(output, VersionFile.Name + number);
        if (!File.Exists(versionPath))
            throw new ContentError(versionPath, 0, "Publish the game itself first.");
        var draft = Directory.CreateTempSubdirectory("variant-").FullName;
        try
        {
            var pack = Path.Combine(draft, "Packs");
            var workshop = new Workshop(source, draft, draft);
            ConfigRecord[] records = [.. ConfigSources.Read(workshop), .. WindowPackages.WriteVariant(workshop, content, Path.Combine(draft, "windows"), Path.Combine(pack, "UI"))];
            if (records.Length == 0)
                throw new ContentError(source, 0, "There is nothing for the variant.");
            ConfigPack.Build(records, new Written(draft));
            var variant = VariantPrefix + name;
            PackFiles.WriteArchive(pack, Path.Combine(Directory.CreateDirectory(Path.Combine(output, VariantsFolder)).FullName, variant + ".7z"));
            var version = VersionFile.Read(versionPath);
            version.Checksums[variant] = PackFiles.ChecksumOf(pack);
            version.Write(versionPath);
            return variant;
        }
        finally
        {
            Directory.Delete(draft, recursive: true);
        }
    }

    private static void AddUpdate(VersionFile version, string content, string output)
    {
        var draft = Directory.CreateTempSubdirectory("update-").FullName;
        foreach (var pack in Directory.GetFiles(Path.Combine(content, "Packs")))
            File.Copy(pack, Path.Combine(draft, Path.GetFileName(pack)));
        foreach (var texts in Directory.GetFiles(Path.Combine(content, "localization"), "*.csv"))
            File.Copy(texts, Path.Combine(draft, Path.GetFileNameWithoutExtension(texts) + ".bytes"));
        var checksum = PackFiles.ChecksumOf(draft);
        version.UpdateName = "update_" + checksum;
        version.Checksums[version.UpdateName] = checksum;
        PackFiles.WriteArchive(draft, Path.Combine(output, version.UpdateName + ".7z"));
        Directory.Delete(draft, recursive: true);
    }

    /// <summary>Variants stay, and an update until another takes its place; how urgent a newer game is, people write into the file by hand.</summary>
    private static void KeepSettings(VersionFile version, VersionFile published)
    {
        version.ForcedUpdateLevel = published.ForcedUpdateLevel;
        foreach (var (name, checksum) in published.Checksums.Where(static line => line.Key.StartsWith(VariantPrefix, StringComparison.Ordinal)))
            version.Checksums[name] = checksum;
        if (version.UpdateName is not null || published.UpdateName is not { } update)
            return;
        version.UpdateName = update;
        version.Checksums[update] = published.Checksums[update];
    }
}
