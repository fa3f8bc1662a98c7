using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>The files that a pack has installed, with their checksums. It lies in the pack itself.</summary>
public sealed class PackDescription
{
    private PackDescription(string packName, Dictionary<string, int> filesCrcMap)
    {
        PackName = packName;
        // Whatever is listed here gets written and deleted beside the player's save.
        foreach (string path in filesCrcMap.Keys.Where(path => path != packName && !IsContent(path)).ToList())
        {
            Log.ErrorThreadSafe($"The pack '{packName}' lists \"{path}\", which is no place for content");
            filesCrcMap.Remove(path);
        }
        Stamp = filesCrcMap.Remove(packName, out int stamp) ? stamp : null;
        FilesCrcMap = filesCrcMap;
    }

    public string PackName { get; }

    /// <summary>The number at the end of the name of the pack that it came with.</summary>
    public int? Stamp { get; }

    /// <summary>By path below the data folder.</summary>
    public Dictionary<string, int> FilesCrcMap { get; }

    /// <param name="root">Where the pack is unpacked; left out, the data folder.</param>
    public static string GetPath(string cluster, string? root = null) =>
        Path.Combine(root ?? Storage.DataFolder, BundlesSysConst.DESCRIPTIONS_FOLDER, cluster);

    /// <summary>Empty when the pack is not installed, or its description is damaged.</summary>
    public static PackDescription LoadFromPersistent(string cluster) => Load(cluster, GetPath(cluster));

    public static PackDescription Load(string cluster, string path)
    {
        Dictionary<string, int>? files = null;
        try
        {
            if (File.Exists(path))
                files = JsonConvert.DeserializeObject<Dictionary<string, int>>(File.ReadAllText(path));
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.WarningThreadSafe($"{path} cannot be read: {e.Message}");
        }
        return new PackDescription(cluster, files ?? []);
    }

    private static bool IsContent(string path) =>
        path.Split('/') is [BundlesSysConst.LOCATION_BUNDLES_FOLDER or BundlesSysConst.DESCRIPTIONS_FOLDER, _, ..] parts
        && Array.TrueForAll(parts, DataPath.IsFileName);
}
