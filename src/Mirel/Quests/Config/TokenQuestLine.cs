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
