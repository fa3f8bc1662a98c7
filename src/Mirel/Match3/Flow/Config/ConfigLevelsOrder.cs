using Newtonsoft.Json;

namespace Match3.Infrastructure;

/// <summary>Which levels follow one another.</summary>
public sealed class ConfigLevelsOrder() : JConfigInstance<ConfigLevelsOrder>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "match3/levels_order";

    public static ConfigLevelsOrder Instance => GetInstance(CONFIG_PATH);

    /// <summary>By questline. An entry is a level's name and its marks, parted by '|'.</summary>
    [JsonProperty("questlines")]
    public Dictionary<string, string[]> QuestLines { get; private set; } = [];
}
