namespace Mirel.Crafting;

public static class RecipeTexts
{
    private const string LockKey = "cauldron.locked";

    /// <summary>French keeps its distance from the word before.</summary>
    public static string QuestionMark => Localization.String("question.mark");

    /// <summary>Tells which level has to be won first.</summary>
    public static string GetLock(string level) => Localization.String(LockKey, "level", level);

    /// <summary>Asks whether to end something now.</summary>
    /// <param name="key">Of the text that the price follows; another one is for what costs nothing.</param>
    public static string GetSpeedupQuestion(string key, TokenPriceCurrency price) =>
        price.Value > 0 ? $"{Localization.String(key + ".1")} {price.GetLocalizedPriceString()}{QuestionMark}" : Localization.String(key + ".free");
}
