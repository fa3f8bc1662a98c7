using Newtonsoft.Json;

namespace Mirel.Quests;

/// <summary>A questline in the list of all questlines.</summary>
public sealed class TokenQuestLine : TokenBase
{
    /// <summary>Path of the questline's own config, and its name everywhere.</summary>
    [JsonProperty("item")]
    public string Item { get; set; } = "";

    [JsonProperty("prolong")]
    public TokenProlongParams? Prolong { get; set; }

    /// <summary>The last second in which it shows, in Unix time; below 1 for no end.</summary>
    [JsonProperty("show_end_time")]
    public int ShowEndTime { get; set; }

    [JsonProperty("ready_for_release")]
    public bool IsReadyForRelease { get; set; }

    public bool IsDisappeared => ShowEndTime >= 1 && SynchronousDateTime.UtcNowTimeStamp > ShowEndTime;

    public bool CanBeProlonged => Prolong is { Duration: > 0 };
}

/// <summary>More time for an expired questline, for crystals.</summary>
public sealed class TokenProlongParams : TokenBase
{
    /// <summary>In days.</summary>
    [JsonProperty("duration")]
    public int Duration { get; set; }

    [JsonProperty("Price")]
    public int Price { get; set; }
}
