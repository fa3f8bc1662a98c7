/*
 * Asks the player for a name and hands it, trimmed, to the setup's OnAnswer. Accept gives the
 * name, while Close gives null for a player who leaves without one.
 */
using UI.Setup.Games;

namespace UI;

public sealed class SectionSignIn : WindowSection<SignIn>
{
    [Authored] private TextField _nameField;
    [Authored] private Button _yes;

    private Action<string?>? _onAnswer;

    public override void InitWith(SignIn? setup)
    {
        base.InitWith(setup);
        _onAnswer = setup?.OnAnswer;
        _nameField.Value = "";
        UpdateButton("");
    }

    /// <summary>Bound in the template, like <see cref="Accept"/>.</summary>
    public void UpdateButton(string name) => _yes.Interactable = name.Trim().Length > 0;

    public void Accept()
    {
        // Spaces alone are no name, and nothing is accepted while the window is moving.
        if (_nameField.Value.Trim() is not { Length: > 0 } name || IsAnimating)
            return;
        // Must come before closing, since Close answers null.
        Answer(name);
        CloseWindowAnimated();
    }

    public override void Close()
    {
        base.Close();
        Answer(null);
    }

    protected override void SetText() => SetHeaderText(Localization.String("games.sign_in.title"));

    protected override void OnStart() => _nameField.Select();

    private void Answer(string? name) => Once.Tell(ref _onAnswer, name);
}
