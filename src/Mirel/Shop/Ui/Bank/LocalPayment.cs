using IAP;
using Kernova.IAP.Adapter;
using Kernova.UI.Setup;

namespace UI.Setup.Choice;

/// <summary>The store that comes with the game asks whether to pay, and says that nothing is charged.</summary>
public sealed class LocalPayment(StoreProduct product, Action<PaymentAnswer> onAnswer) : AbstractWindow, ISkippable
{
    public Action<PaymentAnswer> OnAnswer { get; } = onAnswer;

    public override string WindowTitle => Localization.String("shop.payment.title");

    public string WindowText => Localization.String(
        "shop.payment.text", "item", Localization.String(SoldGoods.FindTitle(product.Id)), "price", product.PriceText);

    public static LocalPayment Create(StoreProduct product, Action<PaymentAnswer> onAnswer) => new(product, onAnswer);

    public void Skip() => OnAnswer(PaymentAnswer.Cancel);
}
