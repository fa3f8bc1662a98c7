/*
 * Lists the common questions with their answers, taken straight from the localized texts; the
 * setup brings no data.
 */
using UI.Setup.HelpDesk;

namespace UI;

public sealed class SectionHelpCenter : WindowSection<HelpCenter>
{
    [Authored] private List<HelpEntry> _entries = [];

    public override void InitWith(HelpCenter? setup)
    {
        base.InitWith(setup);
        // The texts themselves set the length: numbering starts at 1 and stops at the first
        // missing question, so a gap hides all that follow.
        for (int i = 0; Localization.HasKey($"help.{i + 1}.question"); i++)
            GetListItem(_entries, i).Show(Localization.String($"help.{i + 1}.question"), Localization.String($"help.{i + 1}.answer"));
    }

    protected override void SetText() => SetHeaderText(Localization.String("help.answers.title"));
}

/// <summary>A question with its answer, or a letter with its own.</summary>
public sealed class HelpEntry : Component
{
    [Authored] private Text _question;
    [Authored] private Text _answer;

    public void Show(string question, string answer)
    {
        // Makes a row visible that may have been switched off with the rest of its list.
        Owner.Active = true;
        (_question.Value, _answer.Value) = (question, answer);
    }
}
