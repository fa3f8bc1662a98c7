using Offers;

namespace UI.Setup.MainUI;

/// <summary>There is one only while such an offer runs.</summary>
public sealed class AbilityOfferButton : AbstractMainButtonElement
{
    public static AbilityOfferButton? Create() => OffersModel.Instance.AbilityOffers.GetFirstOffer() is null ? null : new();
}

/// <inheritdoc cref="AbilityOfferButton"/>
public sealed class ResourcePackWithTimerButton : AbstractMainButtonElement
{
    public static ResourcePackWithTimerButton? Create() => OffersModel.Instance.SaleOffers.GetFirstOffer() is null ? null : new();
}

/// <inheritdoc cref="AbilityOfferButton"/>
public sealed class BankOfferButton : AbstractMainButtonElement
{
    public static BankOfferButton? Create() =>
        OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator) is null ? null : new();
}

/// <summary>The same with a coin, for whoever wants to lead to the bank. It is there also without an offer.</summary>
public sealed class ItemOfferButton : AbstractMainButtonElement
{
    public override bool IsRemoveOnHide => true;

    public static ItemOfferButton Create() => new();
}

/// <summary>What a past offer gives every day.</summary>
public sealed class DailyBonusWithTimerButton : AbstractMainButtonElement
{
    public static DailyBonusWithTimerButton? Create() => OffersModel.Instance.DailyProvider is { IsActive: true } ? new() : null;
}
