namespace Mirel.Crafting;

public static class RecipeTexts
{
    private const string LockKey = "cauldron.locked";

    /// <summary>Tells which level has to be won first.</summary>
    public static string GetLock(string level) => Localization.String(LockKey, "level", level);
}
