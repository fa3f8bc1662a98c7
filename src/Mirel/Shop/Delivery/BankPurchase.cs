using IAP;
using Kernova.IAP;
using Offers;

namespace Mirel.Shop;

/// <summary>What happens when the player takes a lot of the bank.</summary>
public static class BankPurchase
{
    /// <summary>For developers: goods come at once, without the store.</summary>
    public static bool IsLocalPayments { get; set; }

    public static bool IsGift(TokenBankItem lot) => OffersModel.Instance.BankOffers.HasOfferForBankToken(lot, OfferEffect.gift);

    /// <summary>In the player's currency.</summary>
    public static string GetPriceText(TokenBankItem lot) =>
        !IsLocalPayments && IAPFacade.GetProduct(lot.GetProductId()) is { } product
            ? $"{product.isoCurrencyCode} {PriceText.Format(product.localizedPrice)}"
            : JConfigInAppPurchases.Instance.GetReferencePriceForInapp(lot.GetProductId());

    public static void Start(TokenBankItem lot)
    {
        string product = lot.GetProductId();
        if (IsGift(lot))
        {
            // With the end of the offer, which hears of it: nobody takes a gift twice.
            SaveFacade.Instance.KeepTogether(new DeliveryContentCommand(product, isGift: true).Execute);
        }
        else if (IsLocalPayments)
        {
            new DeliveryContentCommand(product, isGift: false).Execute();
        }
        else
        {
            // The offer may have ended since the first tap, whose purchase is still open.
            if (!IAPFacade.IsPurchaseOpen(product))
            {
                PromisedGoods.Note(lot);
                SaveLoop.SaveTo(SaveFlags.Disk);
            }
            IAPFacade.BuyProduct(product);
        }
    }
}
