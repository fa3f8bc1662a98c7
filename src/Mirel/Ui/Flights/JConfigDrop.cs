namespace UI.Drop;

/// <summary>How large things are on their way to the player.</summary>
[method: JsonConstructor]
public sealed class JConfigDrop(Dictionary<ResourceType, int>? iconSizes, [JsonProperty("use_animation")] bool useAnimation) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/drop";

    [JsonProperty("iconsizes")]
    public Dictionary<ResourceType, int> IconSizes { get; } = iconSizes ?? [];

    [JsonProperty("use_animation")]
    public bool UseAnimation { get; } = useAnimation;
}
