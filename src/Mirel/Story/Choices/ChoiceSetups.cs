namespace UI.Setup.Choice;

/// <summary>Asks the player something over the whole screen.</summary>
/// <param name="customTitle1st">Who stands on the left, as "ilvie.title"; the same key is the window's title.</param>
/// <param name="questionText">In the player's language already.</param>
public class CustomChoice(
    string? customTitle1st, string? customTitle2nd, bool isSecondActive, string questionText, string? background, List<AnswerData> answers, Action<string>? onChoice) : AbstractWindow
{
    public string? CustomTitle1st { get; } = customTitle1st;

    public string? CustomTitle2nd { get; } = customTitle2nd;

    public string? Background { get; } = background;

    /// <summary>The one on the right asks.</summary>
    public bool IsSecondActive { get; } = isSecondActive;

    public string QuestionText { get; } = questionText;

    public List<AnswerData> Answers { get; } = answers;

    /// <summary>Gets the key of the answer.</summary>
    public Action<string>? OnChoice { get; } = onChoice;

    public override string WindowTitle => (IsSecondActive ? CustomTitle2nd : CustomTitle1st) is { Length: > 0 } key ? Localization.String(key) : "";

    public static CustomChoice Create(
        string? title1st, string? title2nd, bool isSecondActive, string questionKey, string? background, List<AnswerData> answers, Action<string>? onChoice) =>
        new(title1st, title2nd, isSecondActive, Localization.String(questionKey), background, answers, onChoice);

    public static CustomChoice Create(string? titleKey, string questionKey, string? background, List<AnswerData> answers, Action<string>? onChoice) =>
        Create(titleKey, null, isSecondActive: false, questionKey, background, answers, onChoice);
}

/// <summary>A short question, or something to be read, in a small window.</summary>
public sealed class SimpleChoice(string? titleKey, string questionText, List<AnswerData> answers, Action<string>? onChoice)
    : CustomChoice(titleKey, null, isSecondActive: false, questionText, null, answers, onChoice)
{
    public const string YES = "yes";
    public const string NO = "no";

    private static readonly AnswerData _yesToken = new(YES, "mobile.yes");
    private static readonly AnswerData _noToken = new(NO, "mobile.button.no.text");

    public static SimpleChoice CreateSimple(string? titleKey, string textKey, List<AnswerData> answers, Action<string>? onChoice) =>
        new(titleKey, Localization.String(textKey), answers, onChoice);

    public static SimpleChoice CreateYesNO(string? titleKey, string textKey, Action<string>? onChoice) =>
        CreateSimple(titleKey, textKey, [_yesToken, _noToken], onChoice);

    public static SimpleChoice CreateYes(string? titleKey, string textKey, Action<string>? onChoice) => CreateSimple(titleKey, textKey, [_yesToken], onChoice);
}
