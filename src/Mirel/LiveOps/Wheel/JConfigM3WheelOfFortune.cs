namespace Mirel.LiveOps;

public sealed class JConfigM3WheelOfFortune() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "match3/wheel_of_fortune";

    /// <summary>Clockwise, each with its weight. What stands beyond the twelfth is never won.</summary>
    [JsonProperty("sectors")]
    public List<TokenDropItemChance> Sectors { get; set => field = value ?? []; } = [];

    [JsonProperty("freespin")]
    public bool IsFreeSpinEnabled { get; set; }

    /// <summary>From one free spin to the next.</summary>
    [JsonProperty("spin_countdown"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int CountdownInSeconds { get; set; }

    /// <summary>Crystals for each spin after a free one; the last price holds for all further. Without any, spins are not for sale.</summary>
    [JsonProperty("spincost")]
    public List<int>? SpinCost { get; set; }

    public bool IsPaidSpinEnabled => SpinCost is not null;

    /// <summary>The sector, from 1, for some of the player's spins, from 1.</summary>
    [JsonProperty("predefined_spins")]
    public Dictionary<string, int> PredefinedSpins { get; set => field = value ?? []; } = [];

    /// <summary>Without any, the wheel never shows.</summary>
    [JsonProperty("activation_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? ActivationEventsList { get; set; }

    [JsonProperty("completion_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? CompletionEventsList { get; set; }

    /// <summary>Without any, no spin can be bought.</summary>
    [JsonProperty("paid_spin_activation_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? ActivationEventsListForPaidSpin { get; set; }

    [JsonProperty("paid_spin_completion_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? CompletionEventsListForPaidSpin { get; set; }
}
