namespace Mirel.LiveOps;

public sealed class TokenLuckyWheel : TokenBase
{
    [JsonProperty("spins_count")]
    public int SpinsCount { get; set; }

    /// <summary>Since the last free one.</summary>
    [JsonProperty("paid_spins_count")]
    public int PaidSpinsCount { get; set; }

    /// <summary>When the next free spin is there, in Unix seconds.</summary>
    [JsonProperty("free_spin_countdown")]
    public int FreeSpinCountdown { get; set; }
}
