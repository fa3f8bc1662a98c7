using MessagePack;

namespace Mirel.Economy;

/// <summary>The recipes of a questline, for each kind of player.</summary>
[MessagePackObject]
public sealed class JConfigRecipesBySegment : JConfigPure
{
    public const string CONFIG_PATH = "rules/balance/";

    [JsonConstructor]
    public JConfigRecipesBySegment(TokenRecipesForSegment? recipes) : base(null, false) => Recipes = recipes;

    [SerializationConstructor]
    public JConfigRecipesBySegment(Dictionary<string, Dictionary<string, TokenRecipeForPack>?>? recipes, string? self) : base(self, false) =>
        Recipes = recipes is null ? null : TokenRecipesForSegment.From(recipes);

    [IgnoreMember, JsonProperty("recipes")]
    public TokenRecipesForSegment? Recipes { get; }

    [Key(0)]
    public Dictionary<string, Dictionary<string, TokenRecipeForPack>?>? BinaryDictionaryRecipes => Recipes?.ToDictionary();

    [Key(1)]
    public string? SelfName => Self;
}

/// <summary>By segment.</summary>
public sealed class TokenRecipesForSegment : TokenDictionaryBase<TokenRecipesDictionary?>
{
    public static TokenRecipesForSegment From(Dictionary<string, Dictionary<string, TokenRecipeForPack>?> plain)
    {
        var recipes = new TokenRecipesForSegment();
        foreach (var (segment, inner) in plain)
            recipes.Add(segment, inner is null ? null : TokenRecipesDictionary.From(inner));
        return recipes;
    }

    public Dictionary<string, Dictionary<string, TokenRecipeForPack>?> ToDictionary()
    {
        var plain = new Dictionary<string, Dictionary<string, TokenRecipeForPack>?>();
        foreach (var (segment, recipes) in this)
            plain.Add(segment, recipes is null ? null : new(recipes));
        return plain;
    }

    public TokenRecipesForSegment Clone() => CloneDictionaryCloningValues<TokenRecipesForSegment>(static recipes => recipes!.Clone());
}

/// <summary>By the object and its state, joined by a '|', or by the name of the recipe.</summary>
public sealed class TokenRecipesDictionary : TokenDictionaryBase<TokenRecipeForPack>
{
    public static TokenRecipesDictionary From(Dictionary<string, TokenRecipeForPack> plain)
    {
        var recipes = new TokenRecipesDictionary();
        foreach (var (name, recipe) in plain)
            recipes.Add(name, recipe);
        return recipes;
    }

    /// <summary>Whether both have the same recipes, in any order.</summary>
    public static bool operator ==(TokenRecipesDictionary? left, TokenRecipesDictionary? right) =>
        left is null ? right is null : left.Count == right?.Count && left.Equals(right);

    public static bool operator !=(TokenRecipesDictionary? left, TokenRecipesDictionary? right) => !(left == right);

    public override bool Equals(object? obj) => base.Equals(obj);

    public override int GetHashCode() => base.GetHashCode();

    public TokenRecipesDictionary Clone() => CloneDictionaryCloningValues<TokenRecipesDictionary>(static recipe => recipe.Clone());
}

/// <summary>A recipe as balance tables have it.</summary>
[MessagePackObject]
public sealed class TokenRecipeForPack : TokenBase
{
    public TokenRecipeForPack()
    {
    }

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public TokenRecipeForPack(OrderedDictionary<string, int>? recipe) => (Recipe, isDiscountActive) = (recipe, false);

    /// <summary>What it gives has a count above 0, what it takes one below. "match3/levels/12" is a level that must be won.</summary>
    [Key(0), JsonProperty("recipe")]
    public OrderedDictionary<string, int>? Recipe { get; set; }

    [Key(1), JsonProperty("enchance")]
    public Dictionary<string, string>? Enchance { get; set; }

    [Key(2), JsonProperty("available")]
    public TokenAvailability? Availability { get; set; }

    [Key(3), JsonProperty("unlock")]
    public TokenAvailability? Unlock { get; set; }

    /// <summary>In seconds.</summary>
    [Key(4), JsonProperty("time")]
    public int Time { get; set; }

    [Key(5), JsonProperty("discount")]
    public bool isDiscountActive { get; set; } = true;

    public TokenRecipeForPack Clone()
    {
        var copy = (TokenRecipeForPack)MemberwiseClone();
        copy.Recipe = Recipe is null ? null : new(Recipe);
        copy.Enchance = Enchance is null ? null : new(Enchance);
        return copy;
    }
}
