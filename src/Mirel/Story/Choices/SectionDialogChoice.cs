using UI.Setup.Choice;

namespace Mirel.Story;

/// <summary>A question of a script, asked like a line of a talk. The player has to answer.</summary>
public sealed class SectionDialogChoice : TalkingWindow<CustomChoice>
{
    public override void InitWith(CustomChoice? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        ShowBackground(setup.Background);
        var question = new CutsceneDialogData(
            setup.QuestionText, setup.IsSecondActive ? 1 : 0, [PersonOf(setup.CustomTitle1st), PersonOf(setup.CustomTitle2nd)], answers: setup.Answers);
        Dialog.Setup(question, setup.QuestionText, answer => OnAnswerSelected(setup, answer), onSkip: null);
    }

    public override void OnBackButtonPressed() { }

    /// <param name="answerKey">Null when it was closed from outside. That counts like a skip, which takes the first answer.</param>
    private void OnAnswerSelected(CustomChoice setup, string? answerKey)
    {
        string key = answerKey ?? setup.Answers.FirstOrDefault()?.Key ?? "";
        if (Owner.Active)
            Dialog.Close(() => setup.OnChoice?.Invoke(key));
        else
            setup.OnChoice?.Invoke(key);
    }

    /// <summary>Titles that are no person's, such as paths, leave the place free.</summary>
    private static PersonData? PersonOf(string? title) => title?.Contains('/') == true ? null : PersonData.FromTitle(title);
}
