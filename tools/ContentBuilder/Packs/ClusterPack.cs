using System.Text;
using Kernova.Utils.Cryptography;
using Newtonsoft.Json;

namespace ContentBuilder.Packs;

/// <summary>The archive in which the places of one cluster travel.</summary>
/// <param name="Name">The cluster and a stamp that changes with its content: "mill-1500".</param>
public sealed record ClusterPack(string Name, string Md5)
{
    public const string PlacesFolder = "locationsBundles";
    public const string PacksFolder = "clusterBundles/Android";

    /// <summary>The cluster whose places come with the game as they are.</summary>
    public const string BuiltIn = "builtInScenes";

    /// <param name="places">Packages of places, by name.</param>
    /// <param name="folder">Where the archive is put.</param>
    public static ClusterPack Write(string cluster, IEnumerable<(string Name, string Package)> places, string folder)
    {
        var draft = Directory.CreateTempSubdirectory("pack-").FullName;
        try
        {
            var description = new SortedDictionary<string, int>(StringComparer.Ordinal);
            Directory.CreateDirectory(Path.Combine(draft, PlacesFolder));
            foreach (var (name, package) in places)
            {
                File.Copy(package, Path.Combine(draft, PlacesFolder, name));
                description.Add($"{PlacesFolder}/{name}", PackFiles.CrcOf(package));
            }
            var stamp = OptimizedCRC32.Compute(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(description))) & int.MaxValue;
            description.Add(cluster, stamp);
            Directory.CreateDirectory(Path.Combine(draft, "packsDescriptions"));
            File.WriteAllText(Path.Combine(draft, "packsDescriptions", cluster), JsonConvert.SerializeObject(description, Formatting.Indented));

            var pack = $"{cluster}-{stamp}";
            Directory.CreateDirectory(folder);
            PackFiles.WriteArchive(draft, Path.Combine(folder, pack));
            return new ClusterPack(pack, PackFiles.Md5Of(Path.Combine(folder, pack)));
        }
        finally
        {
            Directory.Delete(draft, recursive: true);
        }
    }
}

/// <summary>The version file: which packs and which update belong to a version of the game.</summary>
public sealed class VersionFile
{
    public const string Name = "Version_android";

    public string? UpdateName { get; set; }

    public SortedDictionary<string, string> ClustersInfo { get; } = new(StringComparer.Ordinal);

    public SortedDictionary<string, string> Checksums { get; } = new(StringComparer.Ordinal);

    /// <summary>1 offers the player a newer version of the game, 2 insists on it.</summary>
    public int ForcedUpdateLevel { get; set; }

    public static VersionFile Read(string file) => JsonConvert.DeserializeObject<VersionFile>(File.ReadAllText(file))
        ?? throw new ContentError(file, 0, "The version file is empty.");

    public void Add(string cluster, ClusterPack pack)
    {
        ClustersInfo[cluster] = pack.Name;
        Checksums["Android/" + pack.Name] = pack.Md5;
    }

    /// <summary>The file is there whole or not at all: players may be reading it.</summary>
    public void Write(string file)
    {
        File.WriteAllText(file + "~", JsonConvert.SerializeObject(this));
        File.Move(file + "~", file, overwrite: true);
    }
}
