using Offers;

namespace UI.Setup.Receive;

/// <summary>Sells an item for crystals, in packs of several sizes.</summary>
public abstract class AbstractBuyingPack(JConfigResource itemObject) : AbstractWindow
{
    public JConfigResource ItemObject { get; } = itemObject;
}

public sealed class BuyingPack(JConfigResource itemObject) : AbstractBuyingPack(itemObject)
{
    public static BuyingPack Create(JConfigResource itemObject) => new(itemObject);
}

/// <summary>Comes back after the player has said no, or went to the bank.</summary>
public sealed class BuyingBoosterPack(JConfigResource itemObject) : AbstractBuyingPack(itemObject)
{
    public static BuyingBoosterPack Create(JConfigResource itemObject) => new(itemObject);
}

/// <summary>An offer that can be bought.</summary>
public abstract class AbstractOfferSetup : AbstractWindow
{
    public abstract AbstractBaseOfferItem OfferItem { get; }
}

public sealed class ResourcePackOffer(SaleOfferItem offer) : AbstractOfferSetup
{
    public SaleOfferItem Offer { get; } = offer;

    public override AbstractBaseOfferItem OfferItem => Offer;

    public static ResourcePackOffer Create(SaleOfferItem offer) => new(offer);
}

public sealed class AbilityOffer(AbilityOfferItem offer) : AbstractOfferSetup
{
    public AbilityOfferItem Offer { get; } = offer;

    public override AbstractBaseOfferItem OfferItem => Offer;

    public static AbilityOffer Create(AbilityOfferItem abilityOffer) => new(abilityOffer);
}
