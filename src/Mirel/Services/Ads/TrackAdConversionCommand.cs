using Kernova.Analytics;

namespace Kernova.Ad;

/// <summary>A step on the way to a film, with the partner who shows it.</summary>
public sealed class TrackAdConversionCommand(AdAction actionType, string adTarget) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = (actionType.ToString(), "advert", adTarget);

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["ad_network"] = AdAggregatorsFacade.Aggregator.GetAggregatorType();
}
