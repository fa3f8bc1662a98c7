namespace Mirel.Shop;

/// <summary>What the bank sells, for each currency.</summary>
public sealed class BankConfig() : JConfigInstance<BankConfig>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/bank";

    private static TokenBank? _bankToken;
    private static Game? _game;

    public static BankConfig Instance => GetInstance(CONFIG_PATH);

    /// <summary>The one for this player. It stays the same for the whole run.</summary>
    public static TokenBank Bank
    {
        get
        {
            if (_bankToken is null || _game != Game.Current)
                (_bankToken, _game) = (Instance.Choose(Localization.LocaleCurrencyCode), Game.Current);
            return _bankToken;
        }
    }

    [JsonProperty("bank")]
    public List<TokenBank> BankList { get; set => field = value ?? []; } = [];

    /// <summary>An offer of the bank has a button of its own. Otherwise it shows on the crystals.</summary>
    [JsonProperty("offer_as_button")]
    public bool ShowOfferAsButton { get; set; }

    public TokenBank Choose(string? currency)
    {
        if ((Find(currency) ?? Find(TokenBank.DEFAULT_CURRENCY)) is { } bank)
            return bank;
        Log.Error("BankItems", "No valid bank config found! Default currency have failed to load!");
        return new TokenBank();
    }

    private TokenBank? Find(string? currency) => BankList.Find(bank => currency is not null && bank.CurrencyList.Contains(currency));
}
