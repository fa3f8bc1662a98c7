namespace Mirel.Location.Config;

/// <summary>What the avatar says of a level. All texts are keys.</summary>
public sealed class JConfigM3Reactions() : JConfigInstance<JConfigM3Reactions>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/m3_reactions";

    public static JConfigM3Reactions Instance => GetInstanceOrDefault(CONFIG_PATH);

    /// <summary>Seconds after the player is back.</summary>
    [JsonProperty("delay")]
    public float Delay { get; private set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("duration")]
    public float Duration { get; private set; }

    [JsonProperty("win_phrases")]
    public List<string> WinPhrases { get; private set => field = value ?? []; } = [];

    [JsonProperty("lose_phrases")]
    public List<string> LosePhrases { get; private set => field = value ?? []; } = [];
}
