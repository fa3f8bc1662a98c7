using System.Text.RegularExpressions;
using Mirel.App;
using Mirel.Persistence;
using UI.Setup.Info;
using UI.Setup.Support;

namespace UI;

/// <summary>Answers, a new request, and the player's requests.</summary>
public sealed class SupportAndFaqAlert : BaseAlert<SupportAndFaq>
{
    [Authored] private Text _messageText = null!;
    [Authored] private Button _faqButton = null!;
    [Authored] private Button _requestListButton = null!;
    [Authored] private Button _newRequestButton = null!;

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
        _messageText.Value = setup.WindowText;
        _faqButton.Click.Add(static () => Open(isHelpCenter: true));
        _newRequestButton.Click.Add(static () => Open(isHelpCenter: false));
        _requestListButton.Click.Add(Neighbours.Support.ShowRequestList);
        Neighbours.Support.SetNeedSaveSend();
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
            Neighbours.Support.ShowHelpCenter();
        else
            Neighbours.Support.ShowRequestCreation();
    }
}

/// <summary>Asks once where answers shall go.</summary>
public sealed partial class EnterMailAlert : BaseAlert<EnterMail>
{
    [Authored] private UIButtonHolder _yesButtonHolder = null!;
    [Authored] private TextField _emailField = null!;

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

    /// <summary>Bound to the field.</summary>
    public void OnSubmit(string email) => OnYes();

    protected override void OnStart() => _emailField.Select();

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
            Neighbours.Support.ShowHelpCenter();
        else
            Neighbours.Support.ShowRequestCreation();
    }
}

/// <summary>The player tells in own words what is wrong.</summary>
public sealed class GameFeedbackAlert : BaseAlert<EnterGameFeedback>
{
    [Authored] private UIButtonHolder _sendButtonHolder = null!;
    [Authored] private TextField _inputField = null!;

    private Action<string>? _callBack;

    public override void InitWith(EnterGameFeedback? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _callBack = setup.CallBack;
        _inputField.Value = "";
        SetHeaderText(setup.WindowTitle);
        _sendButtonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.feedback.send"));
    }

    public override void Close()
    {
        string text = _inputField.Value;
        base.Close();
        var callback = _callBack;
        _callBack = null;
        callback?.Invoke(text);
    }

    protected override void OnStart() => _inputField.Select();

    protected override void CleanUpListeners() => _sendButtonHolder.GetOrInstantiate()?.ClearListeners();
}

/// <summary>Thanks, and asks for the player's opinion.</summary>
public sealed class SectionThanksForTest : WindowSection<ThanksForTestSetup>
{
    [Authored] private UIButtonHolder _rateButton = null!;

    public override void InitWith(ThanksForTestSetup? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        _rateButton.GetOrInstantiate()?.InitWith(OnRate, Localization.String("mobile.thanks_for_test.rate"));
    }

    private void OnRate()
    {
        if (IsAnimating || IsClosing)
            return;
        InterfaceController.Instance.ShowWindow(EnterGameFeedback.Create(
            static text => new TrackRateCommand(TrackRateCommand.TypeAction.dislike_comment, comment: text).Execute()));
        Close();
    }
}

/// <summary>Can be closed once the save has arrived, or is known not to. When that takes long it goes on without the window.</summary>
public sealed class SectionUploadSave : WindowSection<UploadSave>, IUploadWindow
{
    private const float LongestWait = 5;

    [Authored] private Text _text = null!;
    [Authored] private UIButtonHolder _acceptButtonHolder = null!;
    [Authored] private SceneObject? _waitingAnimation;
    [Authored] private AnimatedCheckMark? _doneMark;

    private Action? _action;
    private bool _isComplete;
    private bool _hasWaited;

    protected override bool IsCanClose => _isComplete || _hasWaited;

    public override void InitWith(UploadSave? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        (_action, _isComplete, _hasWaited) = (setup?.ContinueAction, false, false);
        _text.Value = Localization.String("mobile.upload_save.title");
        _acceptButtonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.upload_save.button.text"));
        ShowState();
    }

    public void CompleteUpload()
    {
        _isComplete = true;
        _text.Value = Localization.String("mobile.upload_save.done");
        ShowState();
        _doneMark.Alive()?.Animate(null);
    }

    public override void Destroy()
    {
        base.Destroy();
        Once.Tell(ref _action);
    }

    protected override void OnWindowShowAnimationComplete()
    {
        base.OnWindowShowAnimationComplete();
        StartRoutine(LetGo());
    }

    private IEnumerator<Wait> LetGo()
    {
        yield return Wait.RealSeconds(LongestWait);
        _hasWaited = true;
        ShowButton();
    }

    private void ShowButton()
    {
        if (_acceptButtonHolder.GetOrInstantiate() is { } button)
            button.Interactable = IsCanClose;
    }

    private void ShowState()
    {
        ShowButton();
        _waitingAnimation.Alive()?.Active = !_isComplete;
        _doneMark.Alive()?.ShowWithoutAnimation(false);
    }
}
