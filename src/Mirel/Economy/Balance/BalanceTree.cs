namespace Mirel.Economy;

/// <summary>Recipes and prices by the way on which a player found the game, and then by country.</summary>
[method: JsonConstructor]
public sealed class JConfigClusterBalanceTreeView(TokenRecipesForInstallSource? recipes, TokenPricesForInstallSource? prices) : JConfigPure(null, false)
{
    [JsonProperty("recipes")]
    public TokenRecipesForInstallSource? Recipes { get; } = recipes;

    [JsonProperty("prices")]
    public TokenPricesForInstallSource? Prices { get; } = prices;
}

/// <summary>The groups of countries that such a table names, each with the codes of its countries.</summary>
public sealed class JConfigBalanceCountries() : JConfigInstance<JConfigBalanceCountries>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "rules/countries";

    public static JConfigBalanceCountries Instance => GetInstanceOrDefault(CONFIG_NAME);

    [JsonProperty("countries")]
    public OrderedDictionary<string, List<string>> Countries { get; private set => field = value ?? []; } = [];
}

public sealed class TokenRecipesForInstallSource : TokenDictionaryBase<TokenRecipesForCountryGroup>
{
    [JsonConstructor]
    public TokenRecipesForInstallSource()
    {
    }

    /// <summary>The same for each source.</summary>
    public TokenRecipesForInstallSource(TokenRecipesForCountryGroup recipesForCountryGroups, IEnumerable<string> install_sources)
    {
        foreach (string source in install_sources)
            this[source] = recipesForCountryGroups.Clone();
    }
}

public sealed class TokenRecipesForCountryGroup : TokenDictionaryBase<TokenRecipesDictionary>
{
    [JsonConstructor]
    public TokenRecipesForCountryGroup()
    {
    }

    /// <summary>The same for each group.</summary>
    public TokenRecipesForCountryGroup(TokenRecipesDictionary recipes, IEnumerable<string> country_groups)
    {
        foreach (string group in country_groups)
            this[group] = recipes.Clone();
    }

    public TokenRecipesForCountryGroup Clone() => CloneDictionaryCloningValues<TokenRecipesForCountryGroup>(static recipes => recipes.Clone());
}

public sealed class TokenPricesForInstallSource : TokenDictionaryBase<TokenPricesForCountryGroup>;

public sealed class TokenPricesForCountryGroup : TokenDictionaryBase<TokenPricesDictionary>;
