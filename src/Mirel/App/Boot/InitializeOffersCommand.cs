using Offers;

namespace Mirel.App;

/// <summary>Brings all offers to life as the save has them.</summary>
public sealed class InitializeOffersCommand() : AbstractPhaseCommand(M3PhaseName.INIT_OFFERS)
{
    private static OffersModel Model => OffersModel.Instance;

    protected override void ExecInternal()
    {
        Introductions.IntroduceOffers();
        if (Stats.IsInited && ReadOffers() is { } offers)
        {
            // Conditions of one may ask for any other: first all are known, then those that have a past get it back.
            offers.RemoveAll(static offer => !Model.AddOffer(offer));
            SaveFacade.Offers.OfferSaved += Model.OffersDebugData.Refresh;
            var saved = offers.FindAll(static offer => SaveFacade.Offers.GetObject(offer.Id) is { StateType: not OfferStateTypes.Available });
            saved.ForEach(Restore);
            offers.Except(saved).ToList().ForEach(Begin);
            SaveFacade.Offers.RemoveUnknownOffers(Model.IsOfferExist);
            Model.CheckOffersAndTryStart();
            Model.InitDailyRewardProviderFromSave();
            Success = true;
        }
        NotifyComplete();
    }

    private static void Restore(IOffer offer)
    {
        SaveFacade.Offers.UpdateOfferFromSave(offer);
        Model.FollowOffer(offer);
    }

    private static void Begin(IOffer offer)
    {
        Model.FollowOffer(offer);
        if (!SaveFacade.Offers.UpdateOfferFromSave(offer))
            offer.SetState(OfferStateTypes.Available);
    }

    /// <returns>Null when a file is missing: then there are no offers at all.</returns>
    private static List<IOffer>? ReadOffers()
    {
        var bank = ConfigManager.GetConfig<JConfigBankOffers>(JConfigBankOffers.CONFIG_PATH);
        var buff = ConfigManager.GetConfigOrDefault<JConfigBuffOffers>(JConfigBuffOffers.CONFIG_PATH);
        var sale = ConfigManager.GetConfig<JConfigSaleOffers>(JConfigSaleOffers.CONFIG_PATH);
        var ability = ConfigManager.GetConfig<JConfigAbilityOffers>(JConfigAbilityOffers.CONFIG_PATH);
        return bank is null || sale is null || ability is null
            ? null
            : [.. Create(bank.BankOffers), .. Create(buff.BuffOffers), .. Create(sale.SaleOffers), .. Create(ability.AbilityOffers)];
    }

    private static IEnumerable<IOffer> Create<T>(OrderedDictionary<string, T> offers) where T : TokenBaseOffer =>
        offers.Select(static offer => offer.Value.CreateOfferItem(offer.Key));
}
