using Offers;

namespace UI.Setup.DailyBonusFromOffer;

/// <summary>Crystals of a calendar, and how long it lasts.</summary>
public abstract class AbstractDailyInfo(JConfigDailyDeliveryReward bonus, int crystals, int days, Action? onAccept) : AbstractMessage(onAccept)
{
    public string Amount { get; } = Localization.String("mobile.daily_offer.item.purchase.value_formatter", "num", PriceText.Of(crystals));

    public string BottomHeader { get; } =
        Localization.String("mobile.daily_offer.item.claim.description.header", "day", $"{days}", "day_name", StringFormatter.GetDays(days));

    public string? Icon { get; } = bonus.Icon;

    public abstract string Header { get; }

    public abstract string BottomDescription { get; }
}

/// <summary>What a past offer gives today.</summary>
public sealed class DailyOfferClaim(DailyRewardProvider provider, Action onAccept)
    : AbstractDailyInfo(provider.Config, provider.CurrentReward, provider.DaysLeft, onAccept)
{
    public override string Header => Localization.String("mobile.daily_offer.item.claim.header");

    public override string WindowTitle => Localization.String("mobile.daily_offer.item.claim.title");

    public override string BottomDescription => Localization.String("mobile.daily_offer.item.claim.description");

    public override string AcceptButtonTitle => Localization.String("mobile.daily_offer.item.claim.ok_text");

    public static DailyOfferClaim Create(DailyRewardProvider provider, Action onAccept) => new(provider, onAccept);
}

/// <summary>What a lot has brought at once, and that more follows day by day.</summary>
public sealed class DailyOfferReceived(JConfigDailyDeliveryReward bonus, int crystals, Action? onAccept)
    : AbstractDailyInfo(bonus, crystals, bonus.GetRewardCount(), onAccept)
{
    public override string Header => Localization.String("mobile.daily_offer.item.purchase.header");

    public override string WindowTitle => Localization.String("mobile.daily_offer.item.purchase.title");

    public override string BottomDescription => Localization.String("mobile.daily_offer.item.purchase.description");

    public override string AcceptButtonTitle => Localization.String("mobile.daily_offer.item.purchase.ok_text");

    /// <returns>Null without such an offer. The purchase ends it, so this is made before.</returns>
    public static DailyOfferReceived? Create(TokenBankItem lot, Action? onAccept) =>
        OffersModel.Instance.BankOffers.GetFirstOfferForBankToken(lot, OfferEffect.daily_delivery_DEPRECATED) is { } offer
            ? new(offer.Bonus, lot.GetVO().Value, onAccept)
            : null;
}

/// <summary>What an offer will give day by day.</summary>
public sealed class DailyBonusInfo(JConfigDailyDeliveryReward bonus) : AbstractMessage(null)
{
    public JConfigDailyDeliveryReward Bonus { get; } = bonus;

    public override string WindowTitle => Localization.String(Bonus.Header);

    public override string AcceptButtonTitle => Localization.String("mobile.daily_offer.item.ok_text");

    public static DailyBonusInfo Create(JConfigDailyDeliveryReward bonus) => new(bonus);
}

/// <summary>When the next one can be had.</summary>
public sealed class DailyBonusWaitReward(DailyRewardProvider dailyBonus) : AbstractMessage(null)
{
    public DailyRewardProvider DailyBonus { get; } = dailyBonus;

    public override string WindowTitle => Localization.String("mobile.dailybonus.alert.header");

    public static DailyBonusWaitReward Create(DailyRewardProvider provider) => new(provider);
}
