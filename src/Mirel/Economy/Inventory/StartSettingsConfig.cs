/*
 * Holds where a new game starts and with which items, read from JSON or MessagePack. Both formats
 * go through the three-argument constructor, which puts default ids in place of missing ones.
 */
using MessagePack;

namespace Mirel.Economy;

/// <summary>Where a new game starts, and with what.</summary>
[MessagePackObject]
public sealed class StartSettingsConfig : JConfigInstance<StartSettingsConfig>
{
    public const string CONFIG_PATH = "start_settings";
    public const string DEFAULT_INIT_LOCATION = "location/grandfather";
    public const string DEFAULT_INIT_QUESTLINE = "quest_lines/grandfather";

    public StartSettingsConfig() : base(CONFIG_PATH) { }

    [JsonConstructor, SerializationConstructor]
    public StartSettingsConfig(
        [JsonProperty("init_quest_line")] string? initQuestLine,
        [JsonProperty("init_location")] string? initLocation,
        [JsonProperty("start_items")] List<TokenReward>? startItems) : base(CONFIG_PATH)
    {
        InitQuestLine = initQuestLine.IsFilled() ? initQuestLine : DEFAULT_INIT_QUESTLINE;
        InitLocation = initLocation.IsFilled() ? initLocation : DEFAULT_INIT_LOCATION;
        // No default here: a list that is left out stays null, and PortfolioManager.AddItems logs
        // an error when it gets null.
        StartItems = startItems;
    }

    [IgnoreMember]
    public static StartSettingsConfig Instance => GetInstanceWithoutCheckReady(CONFIG_PATH);

    /// <summary>
    /// Packed data is positional: keys 0 to 2 must match the order of the constructor's parameters.
    /// </summary>
    [Key(0), JsonProperty("init_quest_line")]
    public string? InitQuestLine { get; set; }

    [Key(1), JsonProperty("init_location")]
    public string? InitLocation { get; set; }

    [Key(2), JsonProperty("start_items")]
    public List<TokenReward>? StartItems { get; set; }
}
