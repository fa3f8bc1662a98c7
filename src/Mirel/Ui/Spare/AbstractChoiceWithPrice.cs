/*
 * Carries the price and the message of a paid choice, and hands both callbacks up to
 * AbstractChoice.
 */
using Kernova.UI.Setup;
using Mirel.Config;
using Mirel.Economy;

namespace UI.Setup;

public abstract class AbstractChoiceWithPrice(
    Action<bool>? onChoice, string message, TokenPriceCurrency price, Action? onClosedByCrossOrBackButton) : AbstractChoice(onChoice, onClosedByCrossOrBackButton)
{
    public TokenPriceCurrency Price { get; } = price;

    public string Message { get; } = message;
}
