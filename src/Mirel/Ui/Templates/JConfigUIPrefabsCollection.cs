using Kernova.Bundles;
using MessagePack;

namespace Kernova.UI;

/// <summary>Which package holds which window.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigUIPrefabsCollection(Dictionary<string, TokenBundleInfo?>? bundles, List<TokenBundleInfo>? art_bundles) : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "ui_prefabs";

    /// <summary>By the key of the window's setup.</summary>
    [Key(0), JsonProperty("bundles")]
    public Dictionary<string, TokenBundleInfo?>? Bundles { get; } = bundles;

    /// <summary>Those that others depend on.</summary>
    [Key(1), JsonProperty("art_bundles")]
    public List<TokenBundleInfo>? ArtBundles { get; } = art_bundles;

    public static string DefaultPathForKey(string key) => "GUI/" + key;

    public TokenBundleInfo? BundleInfoForSetup(string key) => Bundles?.GetValueOrDefault(key);

    public TokenBundleInfo? SetupBundleInfoForPath(string bundle) => Bundles?.Values.FirstOrDefault(info => info?.Bundle == bundle);

    public TokenBundleInfo? ArtBundleInfoForPath(string bundle) => ArtBundles?.Find(info => info.Bundle == bundle);

    public TokenBundleInfo? AnyBundleInfoForPath(string bundle) => SetupBundleInfoForPath(bundle) ?? ArtBundleInfoForPath(bundle);

    public List<string> GetAllPaths() =>
        [.. (Bundles?.Values ?? Enumerable.Empty<TokenBundleInfo?>()).Concat(ArtBundles ?? []).OfType<TokenBundleInfo>().Select(static info => info.Bundle)];

    /// <summary>Everything that must be loaded before this package, each once; what a package needs comes behind it.</summary>
    public List<string> GetAllDependencies(string? bundle)
    {
        if (string.IsNullOrEmpty(bundle))
        {
            Log.Error("(string.IsNullOrEmpty(path))");
            return [];
        }
        var found = new List<string>();
        Gather(bundle, found);
        return found;
    }

    /// <summary>The windows that ask for it, as requests.</summary>
    public List<UIBundleAndPriority> GetWindowsToPreload() =>
        [.. (Bundles ?? []).Where(static entry => entry.Value?.PreloadPriority > UIBundleAndPriority.DONT_PRELOAD)
            .Select(static entry => new UIBundleAndPriority(entry.Key, entry.Value!.PreloadPriority))];

    public List<string> GetAdditionalArtBundlePathsFrom(JConfigUIPrefabsCollection baseRecord) =>
        [.. (ArtBundles ?? []).Select(static info => info.Bundle).Where(bundle => baseRecord.ArtBundleInfoForPath(bundle) is null)];

    private void Gather(string bundle, List<string> found)
    {
        foreach (string needed in AnyBundleInfoForPath(bundle)?.Dependencies ?? [])
        {
            if (found.Contains(needed))
                continue;
            found.Add(needed);
            Gather(needed, found);
        }
    }
}

[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenBundleInfo(string bundle, string? hash, uint crc, List<string>? dependencies, bool isUpdate, int preloadPriority)
{
    /// <summary>File name below the folder of unpacked packages.</summary>
    [Key(0), JsonProperty("bundle")]
    public string Bundle { get; } = bundle;

    [Key(1), JsonProperty("hash")]
    public string Hash { get; } = hash ?? "";

    /// <summary>0 is not checked.</summary>
    [Key(2), JsonProperty("crc")]
    public uint Crc { get; } = crc;

    [Key(3), JsonProperty("dependencies")]
    public List<string>? Dependencies { get; } = dependencies;

    /// <summary>It differs from the one that came with the game, so packs of tests may hold it.</summary>
    [Key(4), JsonProperty("isUpdate")]
    public bool IsUpdate { get; private set; } = isUpdate;

    /// <summary>The smallest positive number is loaded first at the start; 0 is not.</summary>
    [Key(5), JsonProperty("preloadPriority")]
    public int PreloadPriority { get; } = preloadPriority;

    public bool SetDifferent(TokenBundleInfo? other) =>
        IsUpdate = other is null || (other.Bundle, other.Hash, other.Crc) != (Bundle, Hash, Crc)
            || !(other.Dependencies ?? []).SequenceEqual(Dependencies ?? []);
}
