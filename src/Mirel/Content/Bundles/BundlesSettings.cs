namespace Kernova.Bundles;

public static class BundlesSysConst
{
    public const string VERSION_FILE = "Version_android";
    public const string ANDROID_CONTENT_FOLDER = "Android";

    /// <summary>Archives of packs.</summary>
    public const string CLUSTERS_GAME_FOLDER = "clusterBundles";

    /// <summary>Packages of places, one file each.</summary>
    public const string LOCATION_BUNDLES_FOLDER = "locationsBundles";

    /// <summary>Lists of the files that packs have installed.</summary>
    public const string DESCRIPTIONS_FOLDER = "packsDescriptions";

    /// <summary>The pack of the places that come with the game.</summary>
    public const string BUILT_IN_PACK_NAME = "builtInScenes";
    public const string BUILT_IN_NAME_AB_DELIMITER = "_";

    /// <summary>Between the name of a pack and its stamp: "mill-1500".</summary>
    public const char FILENAME_DELITER = '-';
    public const string CLUSTERS_CONFIG_NAME = "clusters";

    // Packages of single assets: where they are kept, and their folders on the server.
    public const string BUNDLES_CACHE_FOLDER = "bundles";
    public const string GAME_BUNDLES = "GameBundles";
    public const string REMOTE_ANIMS_FOLDER = "anims";
    public const string REMOTE_SKELETON_FOLDER = "skeleton";
    public const string REMOTE_ICONS_FOLDER = "icons";
    public const string REMOTE_OBJECTS_FOLDER = "objects";
    public const string REMOTE_MAP_OBJECTS_FOLDER = "map_objects";
    public const string REMOTE_PREFABS_FOLDER = "prefab";

    // Folders that only old versions wrote.
    public const string REMOTE_MUSIC_FOLDER = "music";
    public const string REMOTE_SOUND_FOLDER = "sound";
}

/// <summary>Where content comes from. Addresses end with a slash.</summary>
public sealed class BundlesSettings
{
    /// <summary>Empty when there is no server.</summary>
    public string repositoryURL { get; set; } = "";

    /// <summary>Configs of A/B tests lie below this one.</summary>
    public string ABTestURL { get; set; } = "";

    /// <summary>Developers can keep the server's files beside the project.</summary>
    public string OfflineRepositoryPath { get; set; } = "";

    public string OfflineRepoDir { get; set; } = "";

    /// <summary>Windows to load at the start, besides those that the rules name.</summary>
    public List<UIBundleAndPriority> UIBundlesToPreload { get; set; } = [];
}

/// <summary>Asks for a window to be loaded before it is needed.</summary>
public readonly record struct UIBundleAndPriority(string SetupKey, int Priority)
{
    public const int MAX_PRIORITY = int.MaxValue;
    public const int DONT_PRELOAD = 0;

    public override string ToString() => $"{SetupKey} ({Priority})";
}

/// <summary>A place on this computer that stands in for the server while <see cref="AssetsDebugger.UseLocalAssets"/> is on.</summary>
public static class LocalRepository
{
    /// <summary>Null when there is no such folder.</summary>
    public static string? Find(string path)
    {
        string? project = Path.GetDirectoryName(Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(Storage.ContentFolder)));
        string? folder = project is null ? null : Path.Combine(project, path);
        return Directory.Exists(folder) ? folder : null;
    }
}
