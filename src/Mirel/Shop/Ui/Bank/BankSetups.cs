/*
 * Setups for the bank's windows and for the errors of a purchase, each made through its Create and
 * shown by the caller. The errors differ only in their texts and pass onAccept on to
 * AbstractError.
 */
using Kernova.UI.Setup;

namespace UI.Setup.Receive;

/// <summary>Sells crystals.</summary>
public sealed class Bank(bool isFromOffer) : AbstractWindow, IPopupableSetup
{
    /// <summary>An offer has opened it.</summary>
    public bool IsPopup { get; } = isFromOffer;

    public static Bank Create(bool isOffer) => new(isOffer);

    /// <summary>
    /// The bank keeps no callback, so nobody waits for an answer here, unlike with LocalPayment.
    /// </summary>
    public void Bypass() { }
}

/// <summary>Sells a few lots while an offer makes them larger.</summary>
public sealed class BankWithBonus : AbstractWindow
{
    public static BankWithBonus Create() => new();
}

public sealed class PurchaseFailed(Action? onAccept) : AbstractError(onAccept)
{
    /// <summary>
    /// Is looked up at each read, so no text is kept from the time the setup was made.
    /// </summary>
    public override string WindowText => Localization.String("mobile.store.purchasefailed");

    public static PurchaseFailed Create(Action? onAccept = null) => new(onAccept);
}

public sealed class PurchasesDisabled(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowText => Localization.String("mobile.store.purchasesdisabled");

    public static PurchasesDisabled Create(Action? onAccept = null) => new(onAccept);
}

/// <summary>The store has not answered yet.</summary>
public sealed class WaitingForTransactionToComplete(Action? onAccept) : AbstractError(onAccept)
{
    /// <summary>
    /// Only this error sets a title of its own; the others leave it to the base class.
    /// </summary>
    public override string WindowTitle => Localization.String("mobile.store.awatingtransaction.title");

    public override string WindowText => Localization.String("mobile.store.awatingtransaction.message");

    public static WaitingForTransactionToComplete Create(Action? onAccept = null) => new(onAccept);
}

public sealed class StoreLoadingFailed(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowText => Localization.String("mobile.store.load.error");

    public static StoreLoadingFailed Create(Action? onAccept = null) => new(onAccept);
}
