/*
 * Turns the buttons of the payment dialog into a PaymentAnswer for the setup's callback, with an
 * extra button that makes the payment fail.
 */
using Mirel.Debuggers;
using UI.Setup.Choice;

namespace UI;

/// <summary>Testers can let a payment fail.</summary>
public sealed class PaymentWindow : PlainAlert<LocalPayment>
{
    [Authored] private UIButtonHolder _failButtonHolder;

    private bool _isRefused;

    public override void InitWith(LocalPayment? setup)
    {
        base.InitWith(setup);
        _isRefused = false;
        if (setup is null)
            return;
        InitDialog(setup.WindowTitle, setup.WindowText, isPaid => setup.OnAnswer(Answer(isPaid)), Localization.String("shop.payment.pay"));
        _failButtonHolder.Owner.Active = CheatController.AreToolsOpen;
        _failButtonHolder.GetOrInstantiate()?.InitWith(Refuse, Localization.String("shop.payment.fail"));
    }

    private PaymentAnswer Answer(bool isPaid) => isPaid ? PaymentAnswer.Pay : _isRefused ? PaymentAnswer.Fail : PaymentAnswer.Cancel;

    private void Refuse()
    {
        // Has to be set before the cancel: the dialog then reports false, and only this flag makes
        // Answer return Fail instead of Cancel.
        _isRefused = true;
        OnCancelButtonPressed();
    }
}
