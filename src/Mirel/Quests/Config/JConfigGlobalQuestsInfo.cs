using Newtonsoft.Json;

namespace Mirel.Quests;

/// <summary>The questlines of the game.</summary>
public sealed class JConfigGlobalQuestsInfo() : JConfigInstance<JConfigGlobalQuestsInfo>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "rules/quest_lines";

    public static JConfigGlobalQuestsInfo Instance => GetInstanceWithoutCheckReady(CONFIG_NAME);

    [JsonProperty("main")]
    public List<TokenQuestLine> MainLines { get; set; } = [];

    [JsonProperty("side")]
    public List<TokenQuestLine> SideLines { get; set; } = [];
}
