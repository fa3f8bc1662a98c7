using MessagePack;

namespace Mirel.Economy;

/// <summary>An offer of more moves in a level.</summary>
[MessagePackObject]
public sealed class TokenAddMoves : TokenBase
{
    [Key(0), JsonProperty("count")]
    public int Count { get; set; }

    /// <summary>In crystals.</summary>
    [Key(1), JsonProperty("price")]
    public int Price { get; set; }

    [Key(2), JsonProperty("additional_rewards")]
    public List<TokenReward>? AdditionalRewards { get; set; }
}
