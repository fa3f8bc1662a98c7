using Offers;

namespace Mirel.Shop;

/// <summary>Brings the shop to the screen.</summary>
public static class ShopInterface
{
    /// <summary>Offers may show themselves when one begins, and once when the game is ready.</summary>
    public static void Register()
    {
        ShopTestWindows.Add();
        OffersModel.Instance.AddListener(OfferEventCode.Started, static _ => LetOffersShow());
        InterfaceNeighbours.Course.Ready += ShowOffersOnce;
    }

    private static void LetOffersShow() => UIAutoShowWindowsController.Instance.OnStartOffer(OffersModel.Instance.ShowAllActiveOffersWindows);

    private static void ShowOffersOnce()
    {
        InterfaceNeighbours.Course.Ready -= ShowOffersOnce;
        LetOffersShow();
    }
}
