namespace Mirel.Tutorial.Configs;

/// <summary>The tutorials of the places. Of several that could begin at the same time the first one does.</summary>
public sealed class JConfigTutorialsList() : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "rules/tutorials";

    [JsonProperty("folder")]
    public string Folder { get; private set; } = "";

    [JsonProperty("tutorials"), NamesRecords(JConfigTutorial.CONFIG_PATH)]
    public List<string> Tutorials { get; private set; } = [];
}
