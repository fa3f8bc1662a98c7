using Newtonsoft.Json;

namespace Kernova.UI;

public sealed class JConfigNews() : JConfigInstance<JConfigNews>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/news";

    public static JConfigNews Instance => GetInstanceOrDefault(CONFIG_PATH);

    /// <summary>Once they are met, the player is told that the game looks different. Without any nobody is.</summary>
    [JsonProperty("reskin_activation_events")]
    public List<TokenEvent>? ReskinActivationEventsList { get; private set; }
}
