using Offers;

namespace Mirel.Shop;

/// <summary>
/// What an offer had to give when the player pressed the button: more crystals, or some every day afterwards. The offer can be
/// over when the store has the money, even in another run of the game.
/// </summary>
internal static class PromisedGoods
{
    private static Dictionary<string, int> Crystals => SaveFacade.UserInfo.PromisedCrystals;

    private static Dictionary<string, TokenCachedDailyBonusFromOffer> Calendars => SaveFacade.UserInfo.PromisedCalendars;

    public static void Note(TokenBankItem lot)
    {
        string product = lot.GetProductId();
        var shown = lot.GetVO();
        if (shown.OfferPercent == 0)
            Crystals.Remove(product);
        else
            Crystals[product] = shown.Value;
        if (OffersModel.Instance.BankOffers.GetFirstOfferForBankToken(lot, OfferEffect.daily_delivery_DEPRECATED) is { } offer)
            Calendars[product] = new TokenCachedDailyBonusFromOffer { Id = offer.Bonus.Self, OfferId = offer.Id };
        else
            Calendars.Remove(product);
    }

    /// <returns>Null when there is no promise: then the lot gives what it gives now.</returns>
    public static int? FindCrystals(string productId) => Crystals.TryGetValue(productId, out int crystals) ? crystals : null;

    public static JConfigDailyDeliveryReward? FindCalendar(string productId) =>
        Calendars.TryGetValue(productId, out var calendar) && JConfigDailyDeliveryReward.Get(calendar.Id) is var bonus && bonus != JConfigDailyDeliveryReward.NULL
            ? bonus
            : null;

    /// <summary>The crystals are there, and the days begin.</summary>
    public static void Keep(string productId)
    {
        Crystals.Remove(productId);
        var bonus = FindCalendar(productId);
        if (!Calendars.Remove(productId, out var calendar) || bonus is null)
            return;
        OffersModel.Instance.CreateDailyRewardProvider(bonus, calendar.OfferId ?? "");
        (OffersModel.Instance.GetOffer(calendar.OfferId) as BankOfferItem)?.MarkBonusGiven();
    }
}
