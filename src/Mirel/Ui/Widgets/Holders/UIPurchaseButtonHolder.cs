/*
 * Shows a price on the held button, which is made when the first price arrives.
 */
namespace Kernova.UI;

/// <summary>Holds a button with a price.</summary>
public sealed class UIPurchaseButtonHolder : UIButtonHolder
{
    private const int Crystal = 0;
    private const int Coin = 1;

    public static void ShowPrice(UIAbstractButton button, TokenPriceCurrency price) =>
        button.SetIconAndCount(price.Value, withDescription: true, price.IsCoin ? Coin : Crystal);

    /// <summary>
    /// A null price is logged and hides the whole holder, without making a button.
    /// </summary>
    public void SetPrice(TokenPriceCurrency? price)
    {
        if (price is null)
            Log.Error("price == null on button holder at " + Owner.Path);
        SetActive(price is not null);
        if (price is not null && GetOrInstantiate() is { } button)
            ShowPrice(button, price);
    }
}
