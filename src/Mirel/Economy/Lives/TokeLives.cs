using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Economy;

/// <summary>How many lives a player can have, and how they come back.</summary>
[MessagePackObject]
public sealed class TokeLives : TokenBase
{
    [Key(0), JsonProperty("max")]
    public int MaxCount { get; set; } = 5;

    [Key(1), JsonProperty("restore_time")]
    public int RestoreTimeInSeconds { get; set; } = 300;

    /// <summary>Crystals that fill them up at once.</summary>
    [Key(2), JsonProperty("restore_cost")]
    public int RestoreCost { get; set; } = 1;
}
