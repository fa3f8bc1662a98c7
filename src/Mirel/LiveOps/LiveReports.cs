using Kernova.Ad;
using Kernova.Analytics;
using Mirel.App;
using Mirel.LiveOps;

namespace KontagentCustomEvents;

/// <summary>The daily gifts have come up, or one was taken.</summary>
public sealed class TrackDailyBonusWindowCommand(TrackDailyBonusWindowCommand.WindowEvent evt, string? day) : AbstractTrackCommand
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

/// <summary>A step on the way to a film and its reward.</summary>
public sealed class TrackAdConversionCommand(AdAction actionType, AdTarget adTarget) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{actionType}", "advert", $"{adTarget}");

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
