namespace Kernova.Localizations;

/// <summary>The languages of the game, by their English names.</summary>
public static class LocaleSysConsts
{
    public const string EN_LANG = "English";
    public const string RU_LANG = "Russian";
    public const string GE_LANG = "German";
    public const string FR_LANG = "French";
    public const string LOCALIZATION_RESOURCE_FOLDER = "localization/";
    public const string BINARY_LOCALIZATION_POSTFIX = "_binary";

    public static readonly Dictionary<string, string> shortLanguages = new()
    {
        [EN_LANG] = "en",
        [RU_LANG] = "ru",
        [GE_LANG] = "de",
        [FR_LANG] = "fr",
    };

    public static string[] Languages => [EN_LANG, RU_LANG, GE_LANG, FR_LANG];
}

/// <summary>Where texts are read from.</summary>
[Flags]
public enum LocalizationType
{
    BuildIn = 1,

    /// <summary>What the downloaded update changes.</summary>
    Update = 2,
}
