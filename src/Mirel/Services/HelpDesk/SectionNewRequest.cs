/*
 * Lets the player write a letter, keeps the draft in the setup while they type, and sends it on
 * request. The answer then either puts the thanks in place of the sheet or brings up a connection
 * message over it.
 */
using UI.Setup.Error;
using UI.Setup.HelpDesk;

namespace UI;

/// <summary>The letter stays until it has arrived.</summary>
public sealed class SectionNewRequest : WindowSection<NewRequest>
{
    [Authored] private TextField _letter;
    [Authored] private Button _send;
    [Authored] private SceneObject _thanks;
    [Authored] private SceneObject _sheet;

    private NewRequest? _setup;
    /// <summary>
    /// While true, UpdateButton does nothing, so typing changes neither the draft nor the button.
    /// </summary>
    private bool _isSending;

    public override void InitWith(NewRequest? setup)
    {
        (_setup, _isSending) = (setup, false);
        base.InitWith(setup);
        _letter.Value = setup?.Letter ?? "";
        UpdateButton(_letter.Value);
        (_sheet.Active, _thanks.Active) = (true, false);
    }

    /// <summary>Bound in the template, like <see cref="Send"/>.</summary>
    public void UpdateButton(string letter)
    {
        if (_isSending)
            return;
        _setup?.Letter = letter;
        _send.Interactable = letter.Trim().Length > 0;
    }

    public void Send()
    {
        // The callback uses this local, so a late answer reaches the setup that the letter came
        // from.
        if (_setup is not { } setup)
            return;
        string letter = _letter.Value.Trim();
        // Clears the draft and disables the button; it has to run before _isSending is set, or it
        // would return at once.
        UpdateButton("");
        _isSending = true;
        setup.Send(letter, isSent =>
        {
            _isSending = false;
            // Without a window only the draft matters. A failed letter goes back into it, unless a
            // newer one has been started there.
            if (IsDestroyed)
            {
                // Nobody has seen that it came back.
                if (!isSent && setup.Letter.Length == 0)
                    setup.Letter = letter;
                return;
            }
            (_sheet.Active, _thanks.Active) = (!isSent, isSent);
            // The flag is already down, so this writes the draft again: empty after success, the
            // field's text after a failure.
            UpdateButton(isSent ? "" : _letter.Value);
            if (!isSent)
                InterfaceController.Instance.ShowWindow(ConnectionTimeout.Create(null));
        });
    }

    /// <summary>Also after a message has covered it: the player can go on writing.</summary>
    public override void OnShow()
    {
        base.OnShow();
        _letter.SelectEnd();
    }

    protected override void SetText() => SetHeaderText(Localization.String("help.letter.title"));
}
