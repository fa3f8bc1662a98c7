using Kernova.Analytics;

namespace Kernova.UI;

/// <summary>The player has a name.</summary>
public sealed class TrackInputName(string playerName, bool isFirstTime) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("save", "ui", isFirstTime ? "name_input" : "name_changed");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["name"] = playerName;
}
