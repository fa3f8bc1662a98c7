namespace UI;

/// <summary>All that can be achieved, in its order. Events of the type UnlockAchivement name them.</summary>
public sealed class JConfigAchievements() : JConfigInstance<JConfigAchievements>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/achievements";

    public static JConfigAchievements Instance => GetInstance(CONFIG_PATH);

    [JsonProperty("achievements")]
    public List<TokenAchievement> Achievements { get; private set; } = [];
}

/// <summary>Its texts are "achievement.ID.title" and "achievement.ID.text".</summary>
public sealed class TokenAchievement(string id, TokenLibObject? icon) : TokenBase
{
    [JsonProperty("id")]
    public string Id { get; } = id;

    [JsonProperty("icon")]
    public TokenLibObject? Icon { get; } = icon;
}
