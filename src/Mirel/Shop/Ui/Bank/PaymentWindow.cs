using Kernova.IAP.Adapter;
using Kernova.UI.Setup;
using Mirel.Shop;
using UI.Setup.Choice;

namespace UI.Setup.Choice
{
    /// <summary>The store that comes with the game asks whether to pay, and says that nothing is charged.</summary>
    public sealed class LocalPayment(StoreProduct product, Action<PaymentAnswer> onAnswer) : AbstractWindow, ISkippable
    {
        public Action<PaymentAnswer> OnAnswer { get; } = onAnswer;

        public override string WindowTitle => Localization.String("shop.payment.title");

        public string WindowText => Localization.String("shop.payment.text", "price", product.PriceText);

        public static LocalPayment Create(StoreProduct product, Action<PaymentAnswer> onAnswer) => new(product, onAnswer);

        public void Skip() => OnAnswer(PaymentAnswer.Cancel);
    }
}

namespace UI
{
    public sealed class PaymentWindow : PlainAlert<LocalPayment>
    {
        [Authored] private UIButtonHolder _failButtonHolder = null!;

        private bool _isRefused;

        public override void InitWith(LocalPayment? setup)
        {
            base.InitWith(setup);
            _isRefused = false;
            if (setup is null)
                return;
            InitDialog(setup.WindowTitle, setup.WindowText, isPaid => setup.OnAnswer(Answer(isPaid)), Localization.String("shop.payment.pay"));
            _failButtonHolder.GetOrInstantiate()?.InitWith(Refuse, Localization.String("shop.payment.fail"));
        }

        private PaymentAnswer Answer(bool isPaid) => isPaid ? PaymentAnswer.Pay : _isRefused ? PaymentAnswer.Fail : PaymentAnswer.Cancel;

        private void Refuse()
        {
            _isRefused = true;
            OnCancelButtonPressed();
        }
    }

    public sealed class PaymentDesk : IPaymentDesk
    {
        public void Ask(StoreProduct product, Action<PaymentAnswer> answer) =>
            InterfaceController.Instance.ShowWindow(LocalPayment.Create(product, answer));
    }
}
