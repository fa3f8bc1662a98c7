using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>How urgently players should get a new version of the game.</summary>
public enum ForcedUpdateLevel
{
    No = 0,
    Soft = 1,
    Hard = 2,
}

/// <summary>The version file: which content belongs to a version of the game, and the checksums of all of it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class VersionToken
{
    public VersionToken() : this(null, null, null, ForcedUpdateLevel.No) { }

    [JsonConstructor]
    public VersionToken(
        string? updateName, Dictionary<string, string?>? clustersInfo, Dictionary<string, string?>? checksums, ForcedUpdateLevel forcedUpdateLevel)
    {
        UpdateName = updateName;
        ClustersInfo = clustersInfo ?? [];
        Checksums = checksums ?? [];
        ForcedUpdateLevel = forcedUpdateLevel;
        // These names become names of files, so none may lead to another folder.
        foreach (string cluster in ClustersInfo.Where(static pack => !IsSound(pack.Key, pack.Value)).Select(static pack => pack.Key).ToList())
        {
            Log.Error($"\"{ClustersInfo[cluster]}\" cannot be a pack of '{cluster}'");
            ClustersInfo.Remove(cluster);
        }
    }

    /// <summary>The current update of configs and texts; null or empty for none.</summary>
    [JsonProperty(Order = 0)]
    public string? UpdateName { get; set; }

    /// <summary>By cluster, the name of its pack: the cluster, "-" and a stamp.</summary>
    [JsonProperty(Order = 1)]
    public Dictionary<string, string?> ClustersInfo { get; }

    [JsonProperty(Order = 2)]
    public Dictionary<string, string?> Checksums { get; }

    [JsonProperty(Order = 3)]
    public ForcedUpdateLevel ForcedUpdateLevel { get; set; }

    /// <summary>The version of the game for which the content was installed; only known on the device.</summary>
    [JsonProperty(Order = 4, NullValueHandling = NullValueHandling.Ignore)]
    public string? GameVersion { get; set; }

    public bool IsValid => ClustersInfo.Count > 0 && Checksums.Count > 0;

    public static string KeyOfPack(string packName) => $"{BundlesSysConst.ANDROID_CONTENT_FOLDER}/{packName}";

    public string? GetClusterPackName(string cluster) => ClustersInfo.GetValueOrDefault(cluster);

    public string? GetClusterChecksum(string key) => Checksums.GetValueOrDefault(key);

    /// <summary>Takes over what another version file says of this cluster.</summary>
    public void SetClusterPack(VersionToken source, string cluster)
    {
        if (source.GetClusterPackName(cluster) is not { } pack)
        {
            Log.Error("Cannot save clusterPack info! " + cluster);
            return;
        }
        if (GetClusterPackName(cluster) is { } former)
            RemoveChecksum(KeyOfPack(former));
        ClustersInfo[cluster] = pack;
        string key = KeyOfPack(pack);
        if (source.GetClusterChecksum(key) is { } checksum)
            Checksums[key] = checksum;
        else
            Log.Error("Cannot save clusterPack checksums! " + key);
    }

    /// <summary>What another version file says of these clusters counts in place of this one.</summary>
    public void ForgetClusterPacks(IEnumerable<string> clusters)
    {
        foreach (string cluster in clusters)
        {
            if (ClustersInfo.Remove(cluster, out string? pack))
                RemoveChecksum(KeyOfPack(pack!));
        }
    }

    /// <summary>Takes over the update of another version file, with its checksum.</summary>
    public void SetConfigsUpdateName(VersionToken source)
    {
        if (!string.IsNullOrEmpty(UpdateName))
            Checksums.Remove(UpdateName);
        UpdateName = source.UpdateName;
        if (!string.IsNullOrEmpty(UpdateName) && source.GetClusterChecksum(UpdateName) is { } checksum)
            Checksums[UpdateName] = checksum;
    }

    public void RemoveChecksum(string packName) => Checksums.Remove(packName);

    public override string ToString() =>
        $"UpdateName: {UpdateName}, ClustersInfo: {ClustersInfo.ToDebugString()}, Checksums: {Checksums.ToDebugString()}, ForcedUpdateLevel: {ForcedUpdateLevel} ";

    private static bool IsSound(string cluster, string? pack) =>
        DataPath.IsFileName(cluster) && DataPath.IsFileName(pack) && pack!.StartsWith(cluster + BundlesSysConst.FILENAME_DELITER, StringComparison.Ordinal);
}
