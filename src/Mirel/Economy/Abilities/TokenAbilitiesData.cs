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

    /// <summary>What has made them run. Those that are over stay for a while: the clock may have been wrong.</summary>
    [JsonProperty("terms")]
    public Dictionary<Abilities, List<AbilityTerm>> Terms { get; } = [];
}

/// <summary>A time for which the player got an ability.</summary>
public sealed class AbilityTerm : TokenBase
{
    /// <summary>In Unix seconds, by the device's clock.</summary>
    [JsonProperty("finish")]
    public int Finish { get; set; }

    [JsonProperty("clock")]
    public OwnClock Clock { get; set; } = new();
}
