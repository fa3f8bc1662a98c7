using MessagePack;

namespace Mirel.Economy;

/// <summary>What objects are made of, the same for all players: by object, then by item.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigBalance(Dictionary<string, Dictionary<string, int>>? recipes) : JConfigPure(null, false)
{
    public const string BALANCES_PATH = "rules/balance";

    [Key(0), JsonProperty("recipes")]
    public Dictionary<string, Dictionary<string, int>> Recipes { get; } = recipes ?? [];
}

/// <summary>A recipe without conditions.</summary>
public sealed class TokenRecipe : TokenBase
{
    /// <summary>What it gives has a count above 0, what it takes one below.</summary>
    [JsonProperty("recipe")]
    public OrderedDictionary<string, int>? Recipe { get; set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("time")]
    public int Time { get; set; }

    [JsonProperty("discount")]
    public bool isDiscountActive { get; set; } = true;

    public TokenRecipe Clone()
    {
        var copy = (TokenRecipe)MemberwiseClone();
        copy.Recipe = Recipe is null ? null : new(Recipe);
        return copy;
    }
}
