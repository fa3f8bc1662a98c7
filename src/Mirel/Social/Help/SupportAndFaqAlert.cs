using UI.Setup.Support;

namespace UI;

/// <summary>Answers, a new request, and the player's requests.</summary>
public sealed class SupportAndFaqAlert : AbstractMessageAlert<SupportAndFaq>
{
    [Authored] private Button _faqButton;
    [Authored] private Button _requestListButton;
    [Authored] private Button _newRequestButton;

    /// <summary>Pale as long as there is none.</summary>
    [Authored] private CanvasGroup? _requestList;

    private Action? _onClose;

    private static bool HasEmail => EnterMailAlert.IsValidEmail(SaveFacade.UserInfo.Email);

    public override void InitWith(SupportAndFaq? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        CleanUpListeners();
        _onClose = setup.OnClose;
        SetHeaderText(setup.WindowTitle);
        SetMessageText(setup.WindowText);
        _faqButton.Click.Add(static () => Open(isHelpCenter: true));
        _newRequestButton.Click.Add(static () => Open(isHelpCenter: false));
        _requestListButton.Click.Add(InterfaceNeighbours.Support.ShowRequestList);
        InterfaceNeighbours.Support.SetNeedSaveSend();
    }

    public override void OnShow()
    {
        base.OnShow();
        _requestListButton.Interactable = HasEmail;
        _requestList.Alive()?.Alpha = HasEmail ? 1 : 0.55f;
    }

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onClose);
    }

    protected override void CleanUpListeners()
    {
        _faqButton.Click.Clear();
        _newRequestButton.Click.Clear();
        _requestListButton.Click.Clear();
    }

    private static void Open(bool isHelpCenter)
    {
        if (!HasEmail)
            InterfaceController.Instance.ShowWindow(EnterMail.Create(isHelpCenter));
        else if (isHelpCenter)
            InterfaceNeighbours.Support.ShowHelpCenter();
        else
            InterfaceNeighbours.Support.ShowRequestCreation();
    }
}
