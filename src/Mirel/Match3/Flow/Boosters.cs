using Mirel.Economy;
using Mirel.Persistence;

namespace Match3.Infrastructure;

/// <summary>
/// The boosters with which a level can begin. One is locked until its conditions are met; then the start window shows how it
/// unlocks, and from then on it can be used.
/// </summary>
public static class Boosters
{
    private static readonly BOOSTER_TYPE[] AllSuggestingBoosters =
        [BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER, BOOSTER_TYPE.BEGIN_2FROGS_BREAKER];

    private static Dictionary<BOOSTER_TYPE, bool> lockStates = [];

    /// <param name="isDebug">Unlocks them all.</param>
    public static void UpdateUnlock(bool isDebug) => lockStates = ConfigMatch3.Instance.GetBoosterLockStates(isDebug);

    public static bool IsReadyToUnlock(BOOSTER_TYPE type) => lockStates.TryGetValue(type, out bool isLocked) && !isLocked;

    public static bool IsUnlocked(BOOSTER_TYPE type) => SaveFacade.Match3.IsBoosterUnlockAnimated(type);

    public static IEnumerable<BOOSTER_TYPE> GetAvailableBoosters() => AllSuggestingBoosters.Where(IsUnlocked);

    public static int GetBoosterAmount(BOOSTER_TYPE type) => PortfolioManager.Instance.ItemsCount(GetBoosterConfigPath(type));

    public static string GetBoosterConfigPath(BOOSTER_TYPE type) => type switch
    {
        BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER => "craft_items/m3/rainbow",
        BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER => "craft_items/m3/bomb_n_column_row",
        BOOSTER_TYPE.BEGIN_2FROGS_BREAKER => "craft_items/m3/frogs",
        _ => "",
    };
}
