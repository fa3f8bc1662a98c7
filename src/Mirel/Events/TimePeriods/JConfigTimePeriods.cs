namespace Events;

/// <summary>Weekly windows of local time, by the name of their period.</summary>
public sealed class JConfigTimePeriods() : JConfigInstance<JConfigTimePeriods>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/time_periods";

    public static JConfigTimePeriods Instance => GetInstanceOrDefault(CONFIG_PATH);

    [JsonProperty("periods")]
    public Dictionary<string, List<TokenTimePeriod>> Periods { get; set => field = value ?? []; } = [];

    public List<TokenTimePeriod>? GetPeriod(string? name) => name is null ? null : Periods.GetValueOrDefault(name);

    public List<string> GetAllPeriodNames() => [.. Periods.Keys];
}

/// <summary>Times are seconds after midnight, written as "10:30" or "2h".</summary>
public sealed class TokenTimePeriod : TokenBase
{
    /// <summary>1 for Monday to 7 for Sunday.</summary>
    [JsonProperty("day")]
    public int Day { get; set; }

    [JsonProperty("start_time"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int StartTime { get; set; }

    /// <summary>0 for the end of the day.</summary>
    [JsonProperty("end_time"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int EndTime { get; set; }
}
