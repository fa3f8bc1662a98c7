using Offers;

namespace UI.Setup.DailyBonusFromOffer;

/// <summary>What a past offer gives today.</summary>
public sealed class DailyOfferClaim(DailyRewardProvider provider, Action onAccept) : AbstractMessage(onAccept)
{
    public DailyRewardProvider Provider { get; } = provider;

    public override string WindowTitle => Localization.String("mobile.daily_offer.item.claim.title");

    public override string AcceptButtonTitle => Localization.String("mobile.daily_offer.item.claim.ok_text");

    public static DailyOfferClaim Create(DailyRewardProvider provider, Action onAccept) => new(provider, onAccept);
}

/// <summary>What an offer will give day by day.</summary>
public sealed class DailyBonusInfo(JConfigDailyDeliveryReward bonus) : AbstractMessage(null)
{
    public JConfigDailyDeliveryReward Bonus { get; } = bonus;

    public override string WindowTitle => Localization.String(Bonus.Header);

    public static DailyBonusInfo Create(JConfigDailyDeliveryReward bonus) => new(bonus);
}

/// <summary>When the next one can be had.</summary>
public sealed class DailyBonusWaitReward(DailyRewardProvider dailyBonus) : AbstractMessage(null)
{
    public DailyRewardProvider DailyBonus { get; } = dailyBonus;

    public override string WindowTitle => Localization.String("mobile.dailybonus.alert.header");

    public static DailyBonusWaitReward Create(DailyRewardProvider provider) => new(provider);
}
