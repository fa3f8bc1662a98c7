using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Economy;

/// <summary>What a level brings. Coins are paid out as crystals.</summary>
[MessagePackObject]
public sealed class TokenLevelReward : TokenBase
{
    [Key(0), JsonProperty("usual_level_coins")]
    public int UsualLevelCoins { get; set; } = 10;

    [Key(1), JsonProperty("hard_level_coins")]
    public int HardLevelCoins { get; set; } = 50;

    [Key(2), JsonProperty("lose_level_energy")]
    public int LoseLevelEnergy { get; set; }

    [Key(3), JsonProperty("usual_level_energy")]
    public int UsualLevelEnergy { get; set; }

    [Key(4), JsonProperty("hard_level_energy")]
    public int HardLevelEnergy { get; set; }
}
