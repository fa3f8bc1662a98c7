namespace Events;

/// <summary>
/// When parts of the interface come and go. A feature that asks for its state only after the start must stand here, if only
/// with nothing in it.
/// </summary>
public sealed class JConfigFeatures() : JConfigInstance<JConfigFeatures>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/features";

    public static JConfigFeatures Instance => GetInstanceOrDefault(CONFIG_PATH);

    [JsonProperty("main_ui")]
    public Dictionary<string, TokenMainUiFeatures> MainUi { get; set => field = value ?? []; } = [];
}

public sealed class TokenMainUiFeatures : TokenBase
{
    /// <summary>Without any, the feature is there from the start.</summary>
    [JsonProperty("activation_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? ActivationEvents { get; set; }

    /// <summary>They lock it for good.</summary>
    [JsonProperty("completion_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? CompletionEvents { get; set; }

    [JsonProperty("animated")]
    public bool IsAnimated { get; set; } = true;
}
