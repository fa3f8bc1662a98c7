using UI.Setup;

namespace Kernova.UI;

/// <summary>Asks whether to pay for something. The price stands on the button that agrees.</summary>
public sealed class PriceAlert : PlainAlert<AbstractChoiceWithPrice>
{
    public override void InitWith(AbstractChoiceWithPrice? setup)
    {
        CloseCallback = setup?.OnClosedByCrossOrBackButton;
        base.InitWith(setup);
        if (setup is null)
            return;
        InitDialog(setup.WindowTitle, setup.Message, setup.OnChoiceMade, setup.OkButtonTitle, setup.CancelButtonTitle);
        if (YesButton is { } button)
            UIPurchaseButtonHolder.ShowPrice(button, setup.Price);
    }
}
