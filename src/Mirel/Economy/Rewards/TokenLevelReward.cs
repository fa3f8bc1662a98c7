using MessagePack;

namespace Mirel.Economy;

/// <summary>What a level brings. Coins are paid out as crystals.</summary>
[MessagePackObject]
public sealed class TokenLevelReward : TokenBase
{
    private const int UsualCoins = 10;
    private const int HardCoins = 50;

    public TokenLevelReward()
    {
    }

    /// <summary>Packed records know no missing members: coins that are not positive mean the usual ones.</summary>
    [SerializationConstructor]
    public TokenLevelReward(int usualLevelCoins, int hardLevelCoins, int loseLevelEnergy, int usualLevelEnergy, int hardLevelEnergy)
    {
        UsualLevelCoins = usualLevelCoins > 0 ? usualLevelCoins : UsualCoins;
        HardLevelCoins = hardLevelCoins > 0 ? hardLevelCoins : HardCoins;
        (LoseLevelEnergy, UsualLevelEnergy, HardLevelEnergy) = (loseLevelEnergy, usualLevelEnergy, hardLevelEnergy);
    }

    [Key(0), JsonProperty("usual_level_coins")]
    public int UsualLevelCoins { get; set; } = UsualCoins;

    [Key(1), JsonProperty("hard_level_coins")]
    public int HardLevelCoins { get; set; } = HardCoins;

    [Key(2), JsonProperty("lose_level_energy")]
    public int LoseLevelEnergy { get; set; }

    [Key(3), JsonProperty("usual_level_energy")]
    public int UsualLevelEnergy { get; set; }

    [Key(4), JsonProperty("hard_level_energy")]
    public int HardLevelEnergy { get; set; }
}
