using Offers;

namespace Mirel.Shop;

/// <summary>Brings the shop to the screen.</summary>
public static class ShopInterface
{
    public static void Register()
    {
        ShopTestWindows.Add();
        LetOffersShow();
    }

    /// <summary>They ask at every check: those that have no turn today wait for tomorrow.</summary>
    private static void LetOffersShow() => UIAutoShowWindowsController.Instance.OnStartOffer(static () =>
    {
        OffersModel.Instance.ShowAllActiveOffersWindows();
        LetOffersShow();
    });
}
