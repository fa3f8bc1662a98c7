using System.Globalization;

namespace Mirel.Economy;

/// <summary>An ability for some time.</summary>
public sealed class TokenAbility : TokenBase
{
    [JsonProperty("ability"), JsonConverter(typeof(EnumAsStringConverter<Abilities>))]
    public Abilities Ability { get; set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("duration"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int AbilityDuration { get; set; }

    public string GetDurationInHours() => (AbilityDuration / 3600f).ToString(CultureInfo.InvariantCulture);
}

/// <summary>An ability as it is sold.</summary>
public sealed class JConfigAbility : JConfigForSale<JConfigAbility>
{
    public const string CONFIG_PATH = "abilities/";

    [JsonProperty("ability")]
    public TokenAbility? AbilityToken { get; set; }

    public TokenPriceCurrency GetPrice() =>
        Self is { } path && AbilitiesConfig.Instance.Prices.TryGetValue(path, out var price) ? price : TokenPriceCurrency.UNKNOWN;
}

/// <summary>What abilities cost.</summary>
public sealed class AbilitiesConfig() : JConfigInstance<AbilitiesConfig>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/abilities";

    public static AbilitiesConfig Instance => GetInstance(CONFIG_PATH);

    /// <summary>By the path of the ability's config, in the order of the file.</summary>
    [JsonProperty("prices")]
    public OrderedDictionary<string, TokenPriceCurrency> Prices { get; set => field = value ?? []; } = [];

    /// <summary>The first that is sold as this product of the store.</summary>
    public JConfigAbility? GetAbilityByInapp(string id) =>
        Prices.FirstOrDefault(price => price.Value.IsInAppWithId(id)).Key is { } path ? JConfigAbility.Get(path) : null;
}
