namespace Mirel.Economy;

/// <summary>
/// The one place through which the player's holdings change. All of them live in the save itself, so that a save at any
/// moment is whole. What is told to others comes after the change, and their failures do not reach back. The save must be
/// loaded before anyone asks.
/// </summary>
public sealed partial class PortfolioManager : Singleton<PortfolioManager>
{
    public const string RESOURCES_FOLDER = "resources/";
    public const string RESOURCES_CRYSTAL = "resources/real";
    public const string RESOURCES_COIN = "resources/coin";
    public const string RESOURCES_EXP = "resources/exp";
    public const string RESOURCES_ONE_LIFE = "resources/one_life";
    public const string RESOURCES_ENERGY = "resources/energy";
    public const string RESOURCES_MONEY = "resources/money";

    /// <summary>Each one is a second without losing lives.</summary>
    public const string RESOURCES_ENDLESS_LIVES = "resources/endless_lives";

    public const string RESOURCES_CRAFT = "craft_items/";
    public const string RESOURCES_BOOSTER = "craft_items/m3/";

    public CurrencyWallet Crystals { get; } = new(static () => SaveFacade.UserInfo.Real);

    public CurrencyWallet Coins { get; } = new(static () => SaveFacade.UserInfo.Coins);

    public int CrystalsCount => Crystals.Count;

    /// <summary>Once the save and the statistics are there.</summary>
    public void Init()
    {
        Stats.SetParam(StatParam.experience_level, ExperienceLevel);
        SaveFacade.UserInfo.Lives = LivesAmount;
        SaveFacade.Stats.SetParam(LivesParam, LivesAmount);
        UpdateLivesRestore();
    }

    private static InventoryEntry Inventory => SaveFacade.Inventory;

    public int Count(ECurrency currency) => GetWallet(currency)?.Count ?? 0;

    public int ItemsCount(string? itemName) => itemName switch
    {
        RESOURCES_CRYSTAL => Crystals.Count,
        RESOURCES_COIN => Coins.Count,
        _ => Inventory.CountItem(itemName),
    };

    /// <summary>False for prices that are not paid from a wallet.</summary>
    public bool IsNotEnough(TokenPriceCurrency price) => GetWallet(price) is { } wallet && wallet.Count < price.Value;

    /// <summary>It belongs to the questline of the current location.</summary>
    public static bool IsQuestItem(string? itemName) =>
        EconomyNeighbours.Place.QuestlineShortName is { } questline
        && itemName?.StartsWith(RESOURCES_CRAFT + questline, StringComparison.Ordinal) == true;

    private CurrencyWallet? GetWallet(ECurrency currency) => currency switch
    {
        ECurrency.Crystals => Crystals,
        ECurrency.Coins => Coins,
        _ => null,
    };

    private CurrencyWallet? GetWallet(TokenPriceCurrency price) => price.IsCrystal ? Crystals : price.IsCoin ? Coins : null;

    private static void Dispatch(EventEnum evt, string item, int value) =>
        EngineLog.Guard((evt, item, value), static e => SignalsContext.Dispatch(e.evt, e.item, e.value));
}
