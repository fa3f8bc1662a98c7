using Kernova.UI;
using Mirel.Crafting;
using Offers;

namespace Mirel.Shop;

/// <summary>Brings the shop to the screen.</summary>
public static class ShopInterface
{
    /// <summary>From here on a purchase can be seen to arrive, also one that an earlier run has left: it waits until the game is ready.</summary>
    public static void JoinWindows() => ShopNeighbours.Windows = new ShopWindows();

    /// <summary>Before the panels of the main bar begin: they ask for the bank.</summary>
    public static void Connect()
    {
        var bank = new ShopBank();
        (Neighbours.Bank, CraftingNeighbours.Packs) = (bank, bank);
    }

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
