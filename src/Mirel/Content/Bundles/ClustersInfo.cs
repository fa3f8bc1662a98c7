using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>Places travel in packs: which places belong to which.</summary>
public sealed class JConfigClusterPacks : JConfigPure
{
    public const string CONFIG_NAME = BundlesSysConst.CLUSTERS_CONFIG_NAME;

    [JsonConstructor]
    public JConfigClusterPacks(Dictionary<string, List<string>>? packs) : base(CONFIG_NAME, logging: false)
    {
        // These names become names of files, and the server can replace this record.
        Packs = packs?.Where(static pack => DataPath.IsFileName(pack.Key) && pack.Value.TrueForAll(DataPath.IsFileName)).ToDictionary() ?? [];
    }

    /// <summary>By cluster, the names of its places, without "location/".</summary>
    [JsonProperty("packs")]
    public Dictionary<string, List<string>> Packs { get; }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("packs", Packs, flags) ?? "";
}

public static class ClustersInfo
{
    public static Dictionary<string, List<string>> Packs => ClustersConfig?.Packs ?? [];

    private static JConfigClusterPacks? ClustersConfig => ConfigManager.GetConfig<JConfigClusterPacks>(JConfigClusterPacks.CONFIG_NAME);

    /// <summary>The first cluster that has the place, or null.</summary>
    public static string? GetPackNameForScene(string scene) => Packs.FirstOrDefault(pack => pack.Value.Contains(scene)).Key;

    public static bool IsBuiltInPack(string? name) => name == BundlesSysConst.BUILT_IN_PACK_NAME;

    public static bool IsBuiltInScene(string scene) => IsBuiltInPack(GetPackNameForScene(scene));

    public static List<string?> LocationListToPacksList(IEnumerable<string> locations) => [.. locations.Select(GetPackNameForScene).Distinct()];
}
