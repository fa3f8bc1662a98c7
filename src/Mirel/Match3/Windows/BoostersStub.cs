using Mirel.Economy;
using Mirel.Persistence;
namespace Match3.Infrastructure;
public static class Boosters
{
    private static Dictionary<BOOSTER_TYPE, bool> lockStates = [];
    public static readonly BOOSTER_TYPE[] AllSuggestingBoosters = [BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER, BOOSTER_TYPE.BEGIN_2FROGS_BREAKER];
    public static void UpdateUnlock(bool isDebug) => lockStates = ConfigMatch3.Instance.GetBoosterLockStates(isDebug);
    public static bool IsReadyToUnlock(BOOSTER_TYPE type) => lockStates.TryGetValue(type, out bool l) && !l;
    public static bool IsUnlocked(BOOSTER_TYPE type) => SaveFacade.Match3.IsBoosterUnlockAnimated(type);
    public static BOOSTER_TYPE[] GetAvailableBoosters() => [.. AllSuggestingBoosters.Where(IsUnlocked)];
    public static int GetBoosterAmount(BOOSTER_TYPE type) => PortfolioManager.Instance.ItemsCount(GetBoosterConfigPath(type));
    public static string GetBoosterConfigPath(BOOSTER_TYPE type) => type switch
    {
        BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER => "craft_items/m3/rainbow",
        BOOSTER_TYPE.BEGIN_2FROGS_BREAKER => "craft_items/m3/frogs",
        BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER => "craft_items/m3/bomb_n_column_row",
        _ => "",
    };
}
