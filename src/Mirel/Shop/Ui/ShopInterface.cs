using Kernova.UI;
using Mirel.Crafting;
using Offers;

namespace Mirel.Shop;

/// <summary>Brings the shop to the screen.</summary>
public static class ShopInterface
{
    /// <summary>Before the panels of the main bar begin: they ask for the bank.</summary>
    public static void Connect()
    {
        var bank = new ShopBank();
        (Neighbours.Bank, CraftingNeighbours.Packs, ShopNeighbours.Windows) = (bank, bank, new ShopWindows());
    }

    /// <summary>Offers show themselves when they begin, and once when the game is ready.</summary>
    public static void Register()
    {
        ShopTestWindows.Add();
        OffersModel.Instance.AddListener(OfferEventCode.Started, static evt => UIAutoShowWindowsController.Instance.OnStartOffer(evt.Offer!.ShowOfferWindow));
        Neighbours.Course.Ready += ShowOffersOnce;
    }

    private static void ShowOffersOnce()
    {
        Neighbours.Course.Ready -= ShowOffersOnce;
        UIAutoShowWindowsController.Instance.OnStartOffer(OffersModel.Instance.ShowAllActiveOffersWindows);
    }
}
