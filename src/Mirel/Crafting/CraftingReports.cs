using System.Globalization;
using Kernova.Analytics;

namespace Mirel.Crafting;

public enum DiscountEvent
{
    Receive = 0,
    Spend = 1,
    Timeout = 2,
}

/// <summary>What a repair lacks was offered for less.</summary>
/// <param name="cost">Without the discount.</param>
public sealed class TrackDiscountCommand(DiscountEvent evt, string recipeName, TokenMonetizationPointData mpData, float cost, int payed) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{evt}", "offer", "craft_offer", recipeName);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        (data.Duration, data.Source, data.SubSource) = (mpData.Duration, "crystals", cost.ToString(CultureInfo.InvariantCulture));
        data["discount"] = mpData.Discount;
        if (evt != DiscountEvent.Spend)
            return;
        (data.Subject, data.Subsubject) = ("crystals", payed.ToString(CultureInfo.InvariantCulture));
        data.TimeToEnd = mpData.DiscountEnd - SynchronousDateTime.UtcNowTimeStamp;
    }
}

public sealed class TrackCauldronsWindowCommand(TrackCauldronsWindowCommand.TypeAction action) : AbstractTrackCommand
{
    public enum TypeAction
    {
        open = 0,

        /// <summary>For a thing that a repair lacks.</summary>
        auto_open = 1,
        close = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{action}", "ui", "caldron");
}
