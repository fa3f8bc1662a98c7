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

    public override void InitWith(NewRequest? setup)
    {
        _setup = setup;
        base.InitWith(setup);
        _letter.Value = "";
        UpdateButton("");
        (_sheet.Active, _thanks.Active) = (true, false);
    }

    /// <summary>Bound in the template, like <see cref="Send"/>.</summary>
    public void UpdateButton(string letter) => _send.Interactable = letter.Trim().Length > 0;

    public void Send()
    {
        _send.Interactable = false;
        _setup?.Send(_letter.Value.Trim(), isSent =>
        {
            if (IsDestroyed)
                return;
            (_sheet.Active, _thanks.Active) = (!isSent, isSent);
            UpdateButton(_letter.Value);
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
