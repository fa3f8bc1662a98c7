using System.Globalization;
using Kernova.Analytics;
using Offers;

namespace Mirel.Shop;

public enum OfferTrackEvtName
{
    Receive = 0,
    Spend = 1,
    Timeout = 2,
}

/// <summary>An offer has begun, was used or is over.</summary>
/// <param name="inApp">What was paid.</param>
/// <param name="totalValue">Crystals that it has brought.</param>
public sealed class TrackOfferCommand(IOffer offer, OfferTrackEvtName evtName, TokenInApp? inApp = null, int? totalValue = null) : AbstractTrackCommand
{
    private string Total => ((totalValue ?? 0) + ((offer as BankOfferItem)?.GetDailyBonusTotalReward() ?? 0)).ToString(CultureInfo.InvariantCulture);

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{evtName}", "offer", $"{offer.Effect}", offer.Id);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (evtName == OfferTrackEvtName.Spend)
            AddPurchase(data);
        if (offer.Duration is { } duration)
            data.Duration = duration;
    }

    private void AddPurchase(AnalyticsGameDataVO data)
    {
        if (offer.Effect != OfferEffect.gift)
            (data.Source, data.SubSource) = ("money", inApp?.Price.ToString(CultureInfo.InvariantCulture));
        (data.Subject, data.Subsubject) = offer.Effect switch
        {
            OfferEffect.gift or OfferEffect.multiplicator => ("crystals", Total),
            OfferEffect.sell => ("master_pack", "1"),
            OfferEffect.daily_delivery_DEPRECATED => ("daily_crystals", Total),
            OfferEffect.ability when (offer as AbilityOfferItem)?.Ability().AbilityToken is { } ability =>
                ($"{ability.Ability}", ability.AbilityDuration.ToString(CultureInfo.InvariantCulture)),
            _ => (null, null),
        };
        if (offer.GetTimeToComplete() is { } left)
            data.TimeToEnd = left;
    }
}
