/*
 * Turns a product id of the store into what the player gets for it: a bank lot, a resource pack or
 * an ability. Find picks the subclass; DeliveryContentCommand then runs the actions from Credits,
 * saves, and calls Report and Show in that order. The parts come as separate actions so that the
 * command can guard those after the first. A lot reads its promises while it is built, because its
 * own credit uses them up.
 */
using KontagentCustomEvents;
using Offers;
using UI.Setup.DailyBonusFromOffer;

namespace IAP;

/// <summary>What a product of the store stands for.</summary>
internal abstract class SoldGoods(TokenInApp product)
{
    protected TokenInApp Product { get; } = product;

    /// <summary>Null when it is none of the bank's.</summary>
    public virtual string? LotId => null;

    protected static PortfolioManager Portfolio => PortfolioManager.Instance;

    /// <summary>Null, and a report, when there is nothing to give.</summary>
    public static SoldGoods? Find(TokenInApp product, bool isGift)
    {
        string id = product.Id;
        var catalogue = JConfigInAppPurchases.Instance;
        // Bank first, then packs; an id that is in neither is looked up as an ability. On a miss
        // the command gets null, delivers nothing and doesn't set Success.
        if (catalogue.IsBankInApp(id))
            return BankConfig.Bank.GetTokenBankItem(id) is { } lot ? new SoldLot(product, lot, isGift) : Miss("Not fount Bank lot for product id =" + id);
        if (catalogue.IsResourcePackInApp(id))
            return ResourcesPacksConfig.Instance.GetTokenResourcePackByInapp(id) is { } pack
                ? new SoldPack(product, pack)
                : Miss("Not fount ResourcePack for product id =" + id);
        if (AbilitiesConfig.Instance.GetAbilityByInapp(id) is not { } ability)
            return Miss("Not fount Ability for product id =" + id);
        return ability.AbilityToken is { } token ? new SoldAbility(product, ability, token) : Miss($"Ability matched with id {id} has no TokenAbility");
    }

    /// <summary>Key of the name under which it is sold.</summary>
    public static string FindTitle(string productId) =>
        PromisedGoods.FindCalendar(productId)?.Header
        ?? BankConfig.Bank.GetTokenBankItem(productId)?.Title
        ?? ResourcesPacksConfig.Instance.GetTokenResourcePackByInapp(productId)?.Title
        ?? AbilitiesConfig.Instance.GetAbilityByInapp(productId)?.Title
        ?? productId;

    /// <summary>Each gives the player one part.</summary>
    public abstract IEnumerable<Action> Credits();

    /// <summary>Lets the player see what has come.</summary>
    public abstract void Show();

    public abstract void Report();

    protected void ReportOffers(List<IOffer> offers, int? crystals = null) =>
        offers.ForEach(offer => new TrackOfferCommand(offer, OfferTrackEvtName.Spend, Product, crystals).Execute());

    /// <summary>
    /// Reports and returns null in one expression, so that Find can use it as the other branch of
    /// its conditionals.
    /// </summary>
    private static SoldGoods? Miss(string problem)
    {
        BugTrack.NotifyError(BugData.Get(typeof(SoldGoods)).Add(problem));
        return null;
    }
}

internal sealed class SoldLot(TokenInApp product, TokenBankItem lot, bool isGift) : SoldGoods(product)
{
    /// <summary>
    /// Fixed once, so that the credit, the window and the reports agree on one number even when the
    /// promise is removed or the offer ends in between. If 150 were promised and the lot now gives
    /// 100, a buyer gets 150; a gift skips the promise and gets 100.
    /// </summary>
    private readonly int _crystals = (isGift ? null : PromisedGoods.FindCrystals(product.Id)) ?? lot.GetVO().Value;

    /// <summary>
    /// Kept here because SellCrystals removes the promise before Show needs it.
    /// </summary>
    private readonly JConfigDailyDeliveryReward? _calendar = isGift ? null : PromisedGoods.FindCalendar(product.Id);

    public override string LotId => lot.LotId;

    public override IEnumerable<Action> Credits()
    {
        // The crystals go first: if they fail, the exception leaves the command's loop and no item
        // is given. Once they are in, an item that fails is reported and the others still follow.
        yield return isGift ? GiveCrystals : SellCrystals;
        foreach (var item in lot.Items)
            yield return () => Portfolio.AddItemWithoutDrop(item, isGift ? ItemTypeEnum.PRIZE : ItemTypeEnum.BUY);
    }

    public override void Show()
    {
        ShopNeighbours.Windows.ShowBoughtLot([new TokenReward(PortfolioManager.RESOURCES_CRYSTAL, _crystals), .. lot.Items]);
        if (_calendar is not null)
            ShopNeighbours.Windows.ShowBoughtCalendar(new DailyOfferReceived(_calendar, _crystals, null));
    }

    public override void Report()
    {
        ReportOffers(OffersModel.Instance.BankOffers.GetOffersForProductId(Product.Id), _crystals);
        if (isGift)
            new TrackInventoryReceivePrizeListCommand<TokenReward>(lot.Items, PrizeSourceType.Offer, "free_pack").Execute();
        var visit = BankTrackingCacheManager.CachedData;
        if (OffersModel.Instance.BankOffers.HasOfferForBankToken(lot, OfferEffect.daily_delivery_DEPRECATED))
            (visit.Subject, visit.Subsubject) = ("daily_entry", "0");
        new TrackReceiveCurrencyCommand(_crystals).Execute();
        BankTrackingCacheManager.ClearCache();
    }

    private void GiveCrystals() => Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, _crystals, ItemTypeEnum.PRIZE);

    private void SellCrystals()
    {
        Portfolio.AddBuyCrystals(new TokenCachedCurrencyPack(Product.Price, _crystals));
        SaveFacade.UserInfo.HasPurchases = true;
        // After the crystals are added: if adding them throws, the promise stays for a later
        // delivery.
        PromisedGoods.Keep(Product.Id);
    }
}

internal sealed class SoldPack(TokenInApp product, JConfigResourcePack pack) : SoldGoods(product)
{
    /// <summary>
    /// One action for each thing, so that a failure after the first doesn't hold back the rest.
    /// </summary>
    public override IEnumerable<Action> Credits() =>
        pack.Items.Select(static item => (Action)(() => Portfolio.AddItemWithoutDrop(item, ItemTypeEnum.BUY)));

    public override void Show() => ShopNeighbours.Windows.ShowBoughtPack(pack.Items);

    public override void Report()
    {
        var offers = OffersModel.Instance.SaleOffers.GetOffersForProductId(Product.Id);
        ReportOffers(offers);
        // This report names one offer, so the first with the sell effect is taken; without one,
        // just the Spend reports go out.
        if (offers.Find(static offer => offer.Effect == OfferEffect.sell) is { } offer)
            new TrackInventoryReceiveBuyOfferListCommand<TokenReward>(pack.Items, offer.Id, PrizeSourceType.Offer).Execute();
    }
}

internal sealed class SoldAbility(TokenInApp product, JConfigAbility ability, TokenAbility token) : SoldGoods(product)
{
    public override IEnumerable<Action> Credits() => [() => AbilitiesManager.Instance.StartNewAbilityOrProlongExisting(token.Ability, token.AbilityDuration)];

    public override void Show() => ShopNeighbours.Windows.ShowBoughtAbility(token);

    /// <summary>
    /// Finds the offers by the ability's own id, where lots and packs use the product id.
    /// </summary>
    public override void Report() => ReportOffers(OffersModel.Instance.AbilityOffers.GetOffersForAbilityId(ability.Self));
}
