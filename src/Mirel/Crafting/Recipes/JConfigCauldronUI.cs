namespace Mirel.Crafting;

/// <summary>When the cauldron is there.</summary>
public sealed class JConfigCauldronUI() : JConfigInstance<JConfigCauldronUI>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/cauldron_ui";

    public static JConfigCauldronUI Instance => GetInstance(CONFIG_PATH);

    /// <summary>Without it the button never works.</summary>
    [JsonProperty("availability")]
    public TokenAvailability? Availability { get; private set; }

    /// <summary>The questline, without its folder, in which the window closes after every craft.</summary>
    [JsonProperty("autoclose_on_booster_craft_ql")]
    public string? AutocloseOnBoosterCraftQuestline { get; private set; }
}
