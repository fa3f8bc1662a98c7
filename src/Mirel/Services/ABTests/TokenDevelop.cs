namespace Kernova.ABTests;

public enum ABTestsBehaviour
{
    /// <summary>Ask the developer.</summary>
    GiveAChoice = 0,
    Default = 1,
    ForceDisabled = 2,
    ForceSelected = 3,
}

/// <summary>What a developer has chosen for A/B tests.</summary>
public sealed class TokenDevelop : TokenBase
{
    [JsonProperty("ab_behaviour")]
    public ABTestsBehaviour ABBehaviour { get; set; }

    /// <summary>Name of the forced test.</summary>
    [JsonProperty("ab_selected")]
    public string? ABSelected { get; set; }

    public override bool Equals(object? obj) => obj is TokenDevelop other && (other.ABBehaviour, other.ABSelected) == (ABBehaviour, ABSelected);

    public override int GetHashCode() => HashHelper.Combine(ABBehaviour, ABSelected);
}
