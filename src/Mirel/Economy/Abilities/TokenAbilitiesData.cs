namespace Mirel.Economy;

/// <summary>Powers that last for a time.</summary>
public enum Abilities
{
    endless_lives = 0,
}

public sealed class TokenAbilitiesData : TokenBase
{
    /// <summary>When each running ability ends, in Unix seconds.</summary>
    [JsonProperty("temp_abilities")]
    public Dictionary<Abilities, int> TemporaryAbilities { get; } = [];
}
