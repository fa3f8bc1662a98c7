/*
 * Puts the store's question to the player as a LocalPayment window, which carries the callback for
 * the answer.
 */
using Kernova.IAP.Adapter;
using UI.Setup.Choice;

namespace UI;

public sealed class PaymentDesk : IPaymentDesk
{
    public void Ask(StoreProduct product, Action<PaymentAnswer> answer) =>
        InterfaceController.Instance.ShowWindow(LocalPayment.Create(product, answer));
}
