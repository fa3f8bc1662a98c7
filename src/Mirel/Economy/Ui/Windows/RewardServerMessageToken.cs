using Kernova.ServerMessage;

namespace ServerMessages;

/// <summary>A message of the server that can bring gifts.</summary>
[method: JsonConstructor]
public sealed class RewardServerMessageToken(
    [JsonProperty("header")] string? headerLocalization,
    [JsonProperty("description")] string? descriptionLocalization,
    [JsonProperty("image")] string? imageName,
    [JsonProperty("reward")] List<TokenReward>? rewards) : AbstractServerMessageToken
{
    /// <summary>Key of the title.</summary>
    [JsonProperty("header")]
    public string? HeaderLocalization { get; } = headerLocalization;

    /// <summary>Key of the text.</summary>
    [JsonProperty("description")]
    public string? DescriptionLocalization { get; } = descriptionLocalization;

    /// <summary>Titles by the short code of a language; they go before the key.</summary>
    [JsonProperty("hot_header")]
    public Dictionary<string, string>? HeaderHotLocalization { get; set; }

    /// <summary>Texts by the short code of a language; they go before the key.</summary>
    [JsonProperty("hot_description")]
    public Dictionary<string, string>? DescriptionHotLocalization { get; set; }

    [JsonProperty("image")]
    public string? ImageName { get; } = imageName;

    [JsonProperty("reward")]
    public List<TokenReward>? Rewards { get; } = rewards;

    [JsonProperty("unlock_cauldrons")]
    public int CauldronsForUnlock { get; set; }

    [JsonProperty("prolong_questlines")]
    public Dictionary<string, int>? QuestlinesForProlong { get; set; }

    [JsonProperty("complete_questlines")]
    public List<string>? QuestLinesForComplete { get; set; }

    /// <summary>Other devices of the player have it, too. Whoever opens it first has its gifts.</summary>
    [JsonProperty("in_cloud")]
    public bool IsInCloud { get; set; }

    public string GetHeader() => Find(HeaderHotLocalization, HeaderLocalization);

    public string GetDescription() => Find(DescriptionHotLocalization, DescriptionLocalization);

    public override string ToString() =>
        $"RewardServiceMessage header = {GetHeader()} desc = {GetDescription()} image = {ImageName} rewards = {Rewards?.Count}";

    private static string Find(Dictionary<string, string>? texts, string? key) =>
        texts?.GetValueOrDefault(Localization.GetShortLanguage()) ?? (key.IsFilled() ? Localization.String(key) : "");
}
