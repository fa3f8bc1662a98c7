using System.Reflection;

namespace ContentBuilder.Packs;

/// <summary>Lays out what a built game fetches from its content server. Any web server can serve the folder.</summary>
public static class Publishing
{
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

    /// <summary>An update stays until another takes its place; how urgent a newer game is, people write into the file by hand.</summary>
    private static void KeepSettings(VersionFile version, VersionFile published)
    {
        version.ForcedUpdateLevel = published.ForcedUpdateLevel;
        if (version.UpdateName is not null || published.UpdateName is not { } update)
            return;
        version.UpdateName = update;
        version.Checksums[update] = published.Checksums[update];
    }
}
