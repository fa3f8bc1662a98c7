namespace Mirel.Travel;

/// <summary>Which content and which questlines come before which.</summary>
public sealed class JConfigClustersQuestlines() : JConfigPure(CONFIG_NAME, logging: false)
{
    public const string CONFIG_NAME = "questlines_for_clusters";

    /// <summary>By cluster, those before it.</summary>
    [JsonProperty("previousClustersForCluster")]
    public Dictionary<string, List<string>> PreviousClustersForCluster { get; set; } = [];

    /// <summary>By cluster, the questlines that lead there.</summary>
    [JsonProperty("openingQuestlinesForCluster")]
    public Dictionary<string, List<string>> OpeningQuestlinesForCluster { get; set; } = [];

    /// <summary>By questline, those before it.</summary>
    [JsonProperty("previousQuestlinesForQuestline")]
    public Dictionary<string, List<string>> PreviousQuestlinesForQuestline { get; set; } = [];
}
