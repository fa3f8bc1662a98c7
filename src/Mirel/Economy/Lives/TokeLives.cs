using MessagePack;

namespace Mirel.Economy;

/// <summary>How many lives a player can have, and how they come back.</summary>
[MessagePackObject]
public sealed class TokeLives : TokenBase
{
    public TokeLives()
    {
    }

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public TokeLives(int maxCount) => (MaxCount, RestoreTimeInSeconds, RestoreCost) = (maxCount, 0, 0);

    [Key(0), JsonProperty("max")]
    public int MaxCount { get; set; } = 5;

    [Key(1), JsonProperty("restore_time")]
    public int RestoreTimeInSeconds { get; set; } = 300;

    /// <summary>Crystals that fill them up at once.</summary>
    [Key(2), JsonProperty("restore_cost")]
    public int RestoreCost { get; set; } = 1;
}
