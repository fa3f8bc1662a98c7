namespace Kernova.Configs;

public static class ConfigsSysConsts
{
    /// <summary>All configs lie in this folder of a pack.</summary>
    public const string BASE_CONFIG_NAME = "configs";

    // Folders below the data folder.
    public const string PACKED_ABTESTS_FOLDER = "abtests";
    public const string PACKED_CONFIGS_UPDATE_FOLDER = "content";
    public const string LOCALIZATION_UPDATE_GAME_FOLDER = "content";

    // Folders among the built-in resources.
    public const string PACKED_CONFIGS_RESOURCE_FOLDER = "Packs";
    public const string PACKED_BINARY_CONFIGS_RESOURCE_FOLDER = "PacksBinary";
}

public sealed class ConfigsSettings
{
    public JsonSerializerSettings deserializeSettings { get; set; } = new();

    public JsonSerializerSettings serializeSettings { get; set; } = new();

    /// <summary>Paths that may be missing without any report.</summary>
    public List<string> optionalConfigs { get; set; } = [];
}

/// <summary>Tells which update of the configs is installed.</summary>
public interface IConfigsUpdateNameProvider
{
    /// <summary>Null or empty while there is none.</summary>
    string? GetCurrentConfigsUpdateName();
}

/// <summary>Where tools find the sources of configs and put the built packs, below the project.</summary>
public interface IConfigsPaths
{
    string GetAssetsConfigsPath();

    string GetPackedConfigsPath();

    string GetPackedBinaryConfigsPath();

    string GetPackConfigsEntry();
}

public sealed class DefaultConfigsPaths : IConfigsPaths
{
    public string GetAssetsConfigsPath() => "../Configs";

    public string GetPackedConfigsPath() => "Resources/Packs";

    public string GetPackedBinaryConfigsPath() => "Resources/PacksBinary";

    public string GetPackConfigsEntry() => "../Tools/start_configs.json";
}
