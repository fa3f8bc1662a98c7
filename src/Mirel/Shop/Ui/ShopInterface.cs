using Kernova.UI;
using Offers;

namespace Mirel.Shop;

/// <summary>Brings the shop to the screen.</summary>
public static class ShopInterface
{
    /// <summary>Offers show themselves when they begin, and once when the game is ready.</summary>
    public static void Register()
    {
        ShopTestWindows.Add();
        OffersModel.Instance.AddListener(OfferEventCode.Started, static evt => UIAutoShowWindowsController.Instance.OnStartOffer(() => Show(evt.Offer!)));
        Neighbours.Course.Ready += ShowOffersOnce;
    }

    /// <summary>It may be over before its turn comes.</summary>
    private static void Show(IOffer offer)
    {
        if (OffersModel.Instance.IsOfferActive(offer))
            offer.ShowOfferWindow();
    }

    private static void ShowOffersOnce()
    {
        Neighbours.Course.Ready -= ShowOffersOnce;
        UIAutoShowWindowsController.Instance.OnStartOffer(OffersModel.Instance.ShowAllActiveOffersWindows);
    }
}
