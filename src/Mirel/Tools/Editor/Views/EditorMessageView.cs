/*
 * Shows a text for a few seconds, with a button only when there is an answer to give; a new text
 * replaces the old one and its answer.
 */
namespace LevelEditor;

/// <summary>A line below the board: what has happened, or a question with one answer that goes on.</summary>
public sealed class EditorMessageView : Component
{
    private const float Stays = 5;

    [Authored] private Text _text;
    [Authored] private Button _yes;

    private Action? _answer;

    public void Say(string text) => Show(text, null);

    public void Ask(string question, Action onYes) => Show(question, onYes);

    protected override void OnCreated() => _yes.Click.Add(Answer);

    private void Answer()
    {
        var answer = _answer;
        // Hidden before the answer runs, since the answer may say something itself, which hiding
        // afterwards would take away.
        Hide();
        answer?.Invoke();
    }

    private void Show(string text, Action? answer)
    {
        (_text.Value, _answer, _yes.Owner.Active, Owner.Active) = (text, answer, answer is not null, true);
        // A timer left from the last text would hide this one too early.
        StopRoutines();
        StartRoutine(HideLater());
    }

    private IEnumerator<Wait> HideLater()
    {
        yield return Wait.RealSeconds(Stays);
        Hide();
    }

    private void Hide() => (_answer, Owner.Active) = (null, false);
}
