using System.Text.RegularExpressions;
using UI.Setup.Support;

namespace UI;

/// <summary>Asks once where answers shall go.</summary>
public sealed partial class EnterMailAlert : BaseAlert<EnterMail>
{
    [Authored] private UIButtonHolder _yesButtonHolder;
    [Authored] private TextField _emailField;

    private bool _isHelpCenter;

    public static bool IsValidEmail(string? email) => email.IsFilled() && EmailForm().IsMatch(email);

    public override void InitWith(EnterMail? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _isHelpCenter = setup.IsHelpCenter;
        SetHeaderText(setup.WindowTitle);
        _yesButtonHolder.GetOrInstantiate()?.InitWith(OnYes, Localization.String("mobile.ok"));
    }

    /// <summary>Also after an address was refused: the player can mend it.</summary>
    public override void OnShow()
    {
        base.OnShow();
        _emailField.SelectEnd();
    }

    /// <summary>Bound to the field.</summary>
    public void OnSubmit(string email) => OnYes();

    protected override void CleanUpListeners() => _yesButtonHolder.GetOrInstantiate()?.ClearListeners();

    [GeneratedRegex("""^(?(")(".+?"@)|(([0-9a-zA-Z]((\.(?!\.))|[-!#\$%&'\*\+/=\?\^`\{\}\|~\w])*)(?<=[0-9a-zA-Z])@))(?(\[)(\[(\d{1,3}\.){3}\d{1,3}\])|(([0-9a-zA-Z][-\w]*[0-9a-zA-Z]\.)+[a-zA-Z]{2,6}))$""")]
    private static partial Regex EmailForm();

    private void OnYes()
    {
        string email = _emailField.Value.Trim();
        if (!IsValidEmail(email))
        {
            InterfaceController.Instance.ShowWindow(WrongEmail.Create());
            return;
        }
        if (IsAnimating || IsClosing)
            return;
        new TrackEmailReceiveCommand(email).Execute();
        SaveFacade.UserInfo.Email = email;
        Close();
        if (_isHelpCenter)
            InterfaceNeighbours.Support.ShowHelpCenter();
        else
            InterfaceNeighbours.Support.ShowRequestCreation();
    }
}
