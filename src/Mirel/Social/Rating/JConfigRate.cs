namespace Mirel.Social;

[JsonConverter(typeof(EnumAsStringConverter<RateShowParams>))]
public enum RateShowParams
{
    on_levelup = 0,
    on_finish_questline = 1,
}

public enum RateMode
{
    our_window = 0,
    apple_system_window = 1,
}

/// <summary>When the player is asked to rate the game. All times are seconds.</summary>
public sealed class JConfigRate() : JConfigInstance<JConfigRate>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/rate";

    public static JConfigRate Instance => GetInstance(CONFIG_PATH);

    [JsonProperty("activation_events")]
    public List<TokenEvent>? ActivationEventsList { get; private set; }

    [JsonProperty("show_params")]
    public List<RateShowParams>? ShowParamsList { get; private set; }

    /// <summary>Until the next question, after a player who likes the game would rather not rate it.</summary>
    [JsonProperty("ask_norate_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? AskRateInterval { get; private set; }

    /// <summary>… after the player has written to us.</summary>
    [JsonProperty("ask_feedback_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? AskFeedbackSendedInterval { get; private set; }

    /// <summary>… after the player would rather not write.</summary>
    [JsonProperty("ask_nofeedback_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? AskFeedbackNotSendedInterval { get; private set; }

    /// <summary>… after no answer.</summary>
    [JsonProperty("ask_ignore_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? AskIgnoreInterval { get; private set; }

    [JsonProperty("rate_mode"), JsonConverter(typeof(EnumAsStringConverter<RateMode>))]
    public RateMode rateMode { get; private set; }

    [JsonProperty("delay_rate_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? DelayRateInterval { get; private set; }
}
