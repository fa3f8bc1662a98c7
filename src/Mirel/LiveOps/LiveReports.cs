using System.Globalization;
using Kernova.Ad;
using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>The daily gifts have come up, or one was taken.</summary>
public sealed class TrackDailyBonusWindowCommand(TrackDailyBonusWindowCommand.WindowEvent evt, string? day = null) : AbstractTrackCommand
{
    public enum WindowEvent
    {
        Open = 0,
        Receive = 1,
        Miss = 2,
        Restart = 3,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{evt}", "ui", "daily_bonus");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (day.IsFilled())
            data["day_n"] = day;
    }
}

/// <param name="atttempt">How many spins came before.</param>
/// <param name="sector">From 1.</param>
public sealed class TrackM3WheelSpinCommand(int atttempt, int sector) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.eventValue) = ("spin", "ui", "wheel", atttempt);

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["result"] = sector;
}

/// <summary>A spin was paid.</summary>
public sealed class TrackWheelSpendCurrencyCommand(TokenCachedCurrency spent) : TrackSpendCurrencyCommand(spent, new PaymentSource("wheel", "", "spin"));

/// <summary>A step on the way to a film and its reward.</summary>
public sealed class TrackAdConversionCommand(AdAction actionType, AdTarget adTarget) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{actionType}", "advert", $"{adTarget}");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.Location = ObjectScene.GetCurrentLocationName();
}

/// <summary>A step on the way through the films with chests.</summary>
public sealed class TrackAdFairyConversionCommand(AdFairyAction actionType) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = (actionType switch
    {
        AdFairyAction.START => "0_advert_start",
        AdFairyAction.CLICK_ON_FAIRY => "1_click_on_fay",
        AdFairyAction.CLICK_ON_VIDEO => "2_click_on_video",
        AdFairyAction.VIEW_VIDEO => "3_view_video",
        _ => "4_click_on_chest",
    }, "advert", "interface_v1");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.Location = ObjectScene.GetCurrentLocationName();
}

/// <summary>A mini-event has begun, gone on or ended.</summary>
public sealed class TrackMiniEventCommand(TokenCachedMiniEvent evt, MiniEvents.TrackAction type, int progress) : AbstractTrackCommand
{
    /// <summary>The spell of a scroll grows no further.</summary>
    private const int LongestRow = 3;

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{type}", "content", "minievent", evt.Name);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (type is MiniEvents.TrackAction.progress or MiniEvents.TrackAction.fail)
            data["progress"] = evt.Type == MiniEvents.EventType.BuffAccumulator ? int.Min(progress, LongestRow) : progress;
        data["segment"] = evt.Segment;
        (data.Duration, data.TimeToEnd) = (evt.Duration, evt.StartTime + evt.Duration - SynchronousDateTime.UtcNowTimeStamp);
    }
}

/// <param name="milestone">The one that has brought it.</param>
public sealed class TrackInventoryReceiveMinieventGift(List<TokenReward> items, string minieventName, int milestone)
    : AbstractTrackInventoryReceiveListCommand<TokenReward>(items, $"{PrizeSourceType.minievent}")
{
    protected override string Origin => "prize";

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        (data.PrizeValue, data.SubSource, data.Subject) = (Item!.Value, milestone.ToString(CultureInfo.InvariantCulture), minieventName);
    }
}
