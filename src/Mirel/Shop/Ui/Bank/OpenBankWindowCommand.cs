/*
 * Loads the store and then shows the bank, with a window and a report that depend on the running
 * offers. ExecInternal ends at once when the store is out of reach; otherwise LoadBankCommand runs
 * first, and OpenWindow follows only if it succeeded. OpenWindow picks the window, notes the
 * offers that have one and leaves the reports to Track.
 */
using Kernova.Connection;
using Kernova.IAP;
using KontagentCustomEvents;
using Offers;
using UI.Setup.Receive;

namespace Mirel.Shop;

/// <summary>Opens the bank once the store knows its prices.</summary>
public sealed class OpenBankWindowCommand(BankOpeningReason reason) : AbstractCommand
{
    /// <summary>The player has too few crystals for something.</summary>
    public static void ExecuteShortage() => new OpenBankWindowCommand(BankOpeningReason.Shortage).Execute();

    protected override void ExecInternal()
    {
        if (!IAPFacade.IsInReach)
        {
            // With OfferAuto the player hasn't asked for the bank, so a missing connection is
            // passed over in silence.
            if (reason != BankOpeningReason.OfferAuto)
                ConnectionFacade.SendNoInternetSignal(GetType(), acceptAction: null);
            Terminate();
            return;
        }
        RunThen(new LoadBankCommand(silentMode: false), loading =>
        {
            if (loading.Success)
                OpenWindow();
            // Comes after a failed loading too, so whatever waits for this command goes on without
            // a window.
            NotifySuccess();
        });
    }

    private void OpenWindow()
    {
        var offers = OffersModel.Instance.BankOffers;
        var more = offers.GetFirstOfferWithEffect(OfferEffect.multiplicator);
        // Without such an offer more is null, the pattern doesn't match and the plain bank opens.
        InterfaceController.Instance.ShowWindow(more is { OfferToken.BankWindow: BankWindowType.offer }
            ? BankWithBonus.Create()
            : Bank.Create(isOffer: reason == BankOpeningReason.OfferAuto));
        foreach (var offer in OffersModel.Instance.GetOffersByType(OfferTypes.bank) ?? [])
        {
            if (offer.HasOfferWindow)
                offer.NoteWindow();
        }
        Track(more ?? offers.GetFirstOfferWithEffect(OfferEffect.daily_delivery_DEPRECATED) ?? offers.GetFirstOfferWithEffect(OfferEffect.gift));
    }

    /// <param name="offer">The one that makes the bank worth a look.</param>
    private void Track(IOffer? offer)
    {
        // Whoever was short of crystals has told for what.
        if (reason != BankOpeningReason.Shortage)
        {
            BankTrackingCacheManager.CacheItem(reason switch
            {
                BankOpeningReason.NoLives => new PaymentSource("match3", "lives"),
                BankOpeningReason.NoMoves => new PaymentSource("match3", "plus_five"),
                _ => offer is null ? new PaymentSource("plus_button") : new PaymentSource("offer", offer.Id),
            });
        }
        // Runs for Shortage too, which only skips the caching above.
        new TrackOpenBankCommand(reason, PortfolioManager.Instance.CrystalsCount).Execute();
    }
}
