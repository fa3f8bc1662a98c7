/*
 * Fills the two-button question with a purchase: icon, count and price of the item. It sets no
 * CloseCallback, so closing without an answer tells OnChoiceMade false.
 */
using UI.Setup.Choice;

namespace Kernova.UI;

/// <summary>Asks whether to buy something, and shows what it is and what it costs.</summary>
public sealed class PurchaseAlert : PlainAlert<ConfirmPurchase>
{
    [Authored] private SceneObject _goods;
    [Authored] private Image _icon;
    [Authored] private Text _count;
    [Authored] private Text _price;

    public override void InitWith(ConfirmPurchase? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        InitDialog(setup.WindowTitle, setup.WindowText, setup.OnChoiceMade, setup.OkButtonTitle, setup.CancelButtonTitle);
        _goods.Active = setup.Item.Length > 0;
        // Without an item the goods are hidden, and icon, count and price keep their old values.
        if (setup.Item.Length == 0)
            return;
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, TokenLibObject.GetFromConfig(setup.Item));
        _count.Value = PriceText.Of(setup.Count);
        _price.Value = $"<sprite=0> {PriceText.Of(setup.Price)}";
    }
}
