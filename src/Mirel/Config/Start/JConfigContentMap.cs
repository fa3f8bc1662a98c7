namespace Mirel.Config;

/// <summary>Which locations belong to which questline.</summary>
public sealed class JConfigContentMap : JConfigInstance<JConfigContentMap>
{
    public const string CONFIG_PATH = "content_map";

    /// <summary>Begins the config paths of locations, which are also their names in the save.</summary>
    public const string LocationFolder = "location/";

    public JConfigContentMap() : this(null, CONFIG_PATH) { }

    [JsonConstructor]
    public JConfigContentMap(Dictionary<string, List<string>>? locationsPacks, string? self) : base(self) => LocationsPacks = locationsPacks ?? [];

    public static JConfigContentMap Instance => GetInstanceWithoutCheckReady(CONFIG_PATH);

    /// <summary>By the path of the questline; names without "location/".</summary>
    [JsonProperty("locationsPacks")]
    public Dictionary<string, List<string>> LocationsPacks { get; }

    /// <summary>The first in the file that has the location, or null.</summary>
    public static string? GetQuestlineForLocation(string location)
    {
        string name = location.Replace(LocationFolder, "");
        return Instance.LocationsPacks.FirstOrDefault(pack => pack.Value.Contains(name)).Key;
    }

    public List<string> GetLocationsForQuestline(string questline) => [.. LocationsPacks.GetValueOrDefault(questline) ?? []];
}
