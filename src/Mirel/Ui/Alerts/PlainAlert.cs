/*
 * Runs text alerts with one button or two. A derived InitWith calls InitMessage or InitDialog;
 * both go through Begin, which drops the old buttons and resets the answer, and then create new
 * ones. A press only records the answer and starts the closing. Close reports it afterwards, so a
 * window that goes without a press still reports something.
 */
using UI.Setup;

namespace Kernova.UI;

public enum UserAction
{
    /// <summary>No answer.</summary>
    Close = 0,
    Agree = 1,
    Reject = 2,
}

/// <summary>A text with one button, or with two as a question. The answer is told once, when the window closes.</summary>
public abstract class PlainAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractWindow
{
    [Authored] private UIButtonHolder? _yesButtonHolder;
    [Authored] private UIButtonHolder? _cancelButtonHolder;
    [Authored] private UIButtonHolder? _okBigButtonHolder;
    [Authored] private Text? _messageLabelPro;

    private UIAbstractButton? _cancelButton;
    private UIAbstractButton? _okBigButton;
    private Action<bool>? _choiceCallback;
    private Action? _backButtonAction;
    /// <summary>
    /// Stays at Close until a press is accepted; this is how Close tells a missing answer from a
    /// refusal.
    /// </summary>
    private UserAction _chosenAction;

    /// <summary>Of a question; null before <see cref="InitDialog"/>.</summary>
    [AlwaysAlive]
    protected UIAbstractButton? YesButton { get => field.Alive(); private set; }

    /// <summary>Runs in place of the choice when the player gave none.</summary>
    protected Action? CloseCallback { get; set; }

    private static string DefaultOkButtonText => Localization.String("mobile.ok");

    private static string DefaultCancelButtonText => Localization.String("custom.39");

    /// <summary>
    /// Does nothing until InitMessage or InitDialog has set the action.
    /// </summary>
    public override void OnBackButtonPressed() => _backButtonAction?.Invoke();

    public override void Close()
    {
        base.Close();
        // Both callbacks are emptied before the call, so a second Close cannot repeat the answer
        // or tell the choice as well.
        if (_chosenAction == UserAction.Close && CloseCallback is { } onClose)
        {
            (CloseCallback, _choiceCallback) = (null, null);
            onClose();
            return;
        }
        // Without a CloseCallback, a missing answer is told as false, just like Reject.
        Once.Tell(ref _choiceCallback, _chosenAction == UserAction.Agree);
    }

    /// <summary>One button. The back key presses it too. Shown anew while it is open, it also answers those who showed it before.</summary>
    protected void InitMessage(string title, string message, string? okTitle, Action<bool>? choiceCallback)
    {
        // The sum is formed before Begin overwrites the field, which is what keeps the earlier
        // callbacks. InitDialog passes only its own and so replaces them.
        Begin(message, _choiceCallback + choiceCallback);
        TitleDecor.Alive()?.SetText(title);
        _okBigButton = CreateButton(_okBigButtonHolder, okTitle ?? DefaultOkButtonText, OnOkOrYesButtonPressed);
        _yesButtonHolder.Alive()?.Hide();
        _cancelButtonHolder.Alive()?.Hide();
        _backButtonAction = OnOkOrYesButtonPressed;
    }

    /// <summary>A question. The back key gives no answer.</summary>
    protected void InitDialog(string title, string message, Action<bool>? choiceCallback, string? yesText = null, string? cancelText = null)
    {
        Begin(message, choiceCallback);
        // Without a title decor the plain header takes the title. With one, an empty title leaves
        // the decor's text as it is.
        if (TitleDecor.Alive() is not { } decor)
            SetHeaderText(title);
        else if (title.Length > 0)
            decor.SetText(title);
        YesButton = CreateButton(_yesButtonHolder, yesText ?? DefaultOkButtonText, OnYesButtonPressed);
        _cancelButton = CreateButton(_cancelButtonHolder, cancelText ?? DefaultCancelButtonText, OnCancelButtonPressed);
        _okBigButtonHolder.Alive()?.Hide();
        _backButtonAction = OnCloseButtonPressed;
    }

    /// <summary>Nobody agrees with the second half of the double click that has opened the question.</summary>
    private void OnYesButtonPressed()
    {
        if (!IsTooEarly)
            OnOkOrYesButtonPressed();
    }

    protected virtual void OnOkOrYesButtonPressed() => Answer(UserAction.Agree);

    protected virtual void OnCancelButtonPressed() => Answer(UserAction.Reject);

    protected override void UpdateWaitingVisual(bool isWaiting)
    {
        // Switches the parent of each existing button. Buttons that were not created are null and
        // skipped, so their hidden holders stay hidden when the waiting ends.
        foreach (var button in (ReadOnlySpan<UIAbstractButton?>)[YesButton, _cancelButton, _okBigButton])
            button.Alive()?.Owner.Parent!.Active = !isWaiting;
        base.UpdateWaitingVisual(isWaiting);
    }

    protected override void CleanUpListeners()
    {
        YesButton?.ClearListeners();
        _cancelButton.Alive()?.ClearListeners();
        _okBigButton.Alive()?.ClearListeners();
    }

    private void Begin(string message, Action<bool>? choiceCallback)
    {
        // Must run before the button fields are set to null below, or the old buttons would keep
        // their listeners.
        CleanUpListeners();
        (_choiceCallback, _chosenAction) = (choiceCallback, UserAction.Close);
        _messageLabelPro.Alive()?.Value = message;
        (YesButton, _cancelButton, _okBigButton) = (null, null, null);
        Background.Alive()?.SetCloseButton(false);
    }

    /// <summary>Only the tap that starts the closing counts.</summary>
    private void Answer(UserAction action)
    {
        // A press during the opening or closing animation is dropped and leaves the recorded
        // answer untouched.
        if (IsClosing || IsAnimating)
            return;
        _chosenAction = action;
        CloseWindowAnimated();
    }

    /// <summary>
    /// An empty text means that no button is wanted: the holder is hidden and null comes back. A
    /// null text never gets here, since the callers put the default in its place.
    /// </summary>
    private UIAbstractButton? CreateButton(UIButtonHolder? holder, string text, Action action)
    {
        if (holder.Alive() is not { } found)
        {
            EngineLog.Error("Button holder is missing!");
            return null;
        }
        found.Owner.Active = text.Length > 0;
        if (text.Length == 0 || found.GetOrInstantiate() is not { } button)
            return null;
        button.AddListener(action);
        button.SetText(text);
        return button;
    }
}

/// <summary>
/// Ignores the answer's value: OnAccept runs once the window closes, whether or not the button was
/// pressed.
/// </summary>
public sealed class PlainAlertMessage : PlainAlert<AbstractTextMessage>
{
    public override void InitWith(AbstractTextMessage? setup)
    {
        base.InitWith(setup);
        if (setup is not null)
            InitMessage(setup.WindowTitle, setup.WindowText, setup.AcceptButtonTitle, _ => setup.OnAccept?.Invoke());
    }
}

/// <summary>
/// Passes the setup's own close action on as CloseCallback, so leaving without an answer is not
/// told as a refusal when that action is set.
/// </summary>
public sealed class PlainAlertChoice : PlainAlert<AbstractTextChoice>
{
    public override void InitWith(AbstractTextChoice? setup)
    {
        CloseCallback = setup?.OnClosedByCrossOrBackButton;
        base.InitWith(setup);
        if (setup is not null)
            InitDialog(setup.WindowTitle, setup.WindowText, setup.OnChoiceMade, setup.OkButtonTitle, setup.CancelButtonTitle);
    }
}
