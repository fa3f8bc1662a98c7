/*
 * Keeps two separate states of a booster: the lock states that UpdateUnlock takes from the config,
 * and the save's record that the unlocking was animated. The second alone decides what
 * GetAvailableBoosters offers; the first only answers IsReadyToUnlock. Amounts, gains and spending
 * go through GetBoosterConfigPath to the inventory, and the remaining methods translate between
 * booster types, items and pieces on the board.
 */
using Match3.ECS;

namespace Match3.Infrastructure;

/// <summary>
/// The player's boosters. One for the start of a level is locked until its conditions are met; then the start window shows how it
/// unlocks, and from then on it can be used.
/// </summary>
public static class Boosters
{
    private const string UseBooster = "use_booster";
    private const string UseTool = "use_tool";
    /// <summary>
    /// Compared with the lower-cased enum name, so renaming a member of BOOSTER_TYPE can change
    /// which signals its use sends.
    /// </summary>
    private const string Start = "begin";

    /// <summary>
    /// Other types that begin a level, such as BEGIN_BOMB_BREAKER, are not offered even when the
    /// save has them unlocked.
    /// </summary>
    private static readonly BOOSTER_TYPE[] AllSuggestingBoosters =
        [BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER, BOOSTER_TYPE.BEGIN_2FROGS_BREAKER];

    /// <summary>
    /// True means locked. It is empty until UpdateUnlock runs, and a booster without an entry in
    /// the config has none here either.
    /// </summary>
    private static Dictionary<BOOSTER_TYPE, bool> _lockStates = [];

    public static bool AllM3BoostersAreLocked => !GetAvailableBoosters().Any();

    /// <param name="isDebug">Unlocks them all.</param>
    public static void UpdateUnlock(bool isDebug) => _lockStates = ConfigMatch3.Instance.GetBoosterLockStates(isDebug);

    public static void Unlock(BOOSTER_TYPE type)
    {
        // A type without an entry is not added, so IsReadyToUnlock stays false for it. The change
        // lives in memory until UpdateUnlock replaces the dictionary.
        if (_lockStates.ContainsKey(type))
            _lockStates[type] = false;
    }

    public static bool IsReadyToUnlock(BOOSTER_TYPE type) => _lockStates.TryGetValue(type, out bool isLocked) && !isLocked;

    /// <summary>
    /// Conditions that are met don't suffice: the save must say that the unlocking has been shown.
    /// </summary>
    public static bool IsUnlocked(BOOSTER_TYPE type) => SaveFacade.Match3.IsBoosterUnlockAnimated(type);

    public static IEnumerable<BOOSTER_TYPE> GetAvailableBoosters() => AllSuggestingBoosters.Where(IsUnlocked);

    public static int GetBoosterAmount(BOOSTER_TYPE type) => PortfolioManager.Instance.ItemsCount(GetBoosterConfigPath(type));

    public static void AddBooster(BOOSTER_TYPE type, ItemTypeEnum source, int count) =>
        PortfolioManager.Instance.AddItemToInventory(GetBoosterConfigPath(type), count, source);

    public static void SpendBooster(BOOSTER_TYPE type, int count = 1)
    {
        PortfolioManager.Instance.RemoveItemFromInventory(GetBoosterConfigPath(type), count);
        string name = $"{type}".ToLowerInvariant();
        // BEGIN_RAINBOW_BREAKER becomes "begin_rainbow_breaker" and counts as a booster;
        // SINGLE_BREAKER becomes "single_breaker" and counts as a tool.
        bool isStartBooster = name.StartsWith(Start, StringComparison.Ordinal);
        // Both signals go out once per call, whatever the count.
        SignalsContext.Dispatch(EventEnum.Accumulate, isStartBooster ? UseBooster : UseTool);
        SignalsContext.Dispatch(isStartBooster ? EventEnum.M3BoosterUsed : EventEnum.M3ToolUsed, name);
    }

    /// <summary>Its item; empty for one that cannot be owned.</summary>
    public static string GetBoosterConfigPath(BOOSTER_TYPE type)
    {
        string item = type switch
        {
            BOOSTER_TYPE.SINGLE_BREAKER => "wand",
            BOOSTER_TYPE.COLUMN_BREAKER => "lightning",
            BOOSTER_TYPE.ROW_BREAKER => "wave",
            BOOSTER_TYPE.OVEN_BREAKER => "wind",
            BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER => "rainbow",
            BOOSTER_TYPE.BEGIN_BOMB_BREAKER => "bomb",
            BOOSTER_TYPE.BEGIN_COLUMN_ROW_BREAKER => "column_row",
            BOOSTER_TYPE.BEGIN_2FROGS_BREAKER => "frogs",
            BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER => "bomb_n_column_row",
            _ => "",
        };
        if (item.Length > 0)
            return "craft_items/m3/" + item;
        // BEGIN_FROG_BREAKER and ADD_3_MOVES end here too, though GetBoosterFromConfig can return
        // them.
        Log.Error("cant return config pack for booster", type);
        return "";
    }

    /// <summary>Those won during a level have items of their own.</summary>
    public static BOOSTER_TYPE GetBoosterFromConfig(string? item)
    {
        // Works with or without the folder in front. Null matches no name and gives NONE, as do
        // the tools' items such as "wand".
        var type = item?.Replace("craft_items/m3/", "") switch
        {
            "rainbow" => BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER,
            "bomb" or "ingame_bomb" => BOOSTER_TYPE.BEGIN_BOMB_BREAKER,
            "column_row" or "ingame_column_row" => BOOSTER_TYPE.BEGIN_COLUMN_ROW_BREAKER,
            "frogs" => BOOSTER_TYPE.BEGIN_2FROGS_BREAKER,
            "bomb_n_column_row" => BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER,
            "ingame_frog" => BOOSTER_TYPE.BEGIN_FROG_BREAKER,
            "add3moves" => BOOSTER_TYPE.ADD_3_MOVES,
            _ => BOOSTER_TYPE.NONE,
        };
        if (type == BOOSTER_TYPE.NONE)
            Log.Error("cant return booster for config", item);
        return type;
    }

    /// <summary>What it becomes on the board; undefined when it can't lie there.</summary>
    public static BoosterType ToBoard(BOOSTER_TYPE type) => type switch
    {
        BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER => BoosterType.Rainbow,
        BOOSTER_TYPE.BEGIN_BOMB_BREAKER => BoosterType.Bomb,
        BOOSTER_TYPE.BEGIN_COLUMN_ROW_BREAKER => BoosterType.RocketRow,
        BOOSTER_TYPE.BEGIN_FROG_BREAKER => BoosterType.Frog,
        _ => BoosterType.Undefined,
    };

    /// <summary>
    /// Both rockets share one type, so the direction is lost: a RocketColumn sent through here and
    /// ToBoard comes back as RocketRow.
    /// </summary>
    public static BOOSTER_TYPE FromBoard(BoosterType type) => type switch
    {
        BoosterType.Rainbow => BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER,
        BoosterType.Bomb => BOOSTER_TYPE.BEGIN_BOMB_BREAKER,
        BoosterType.RocketRow or BoosterType.RocketColumn => BOOSTER_TYPE.BEGIN_COLUMN_ROW_BREAKER,
        BoosterType.Frog => BOOSTER_TYPE.BEGIN_FROG_BREAKER,
        _ => BOOSTER_TYPE.NONE,
    };
}
