using Kernova.Analytics;

namespace Mirel.Services;

/// <summary>Where the player's statistics come from.</summary>
public enum TypeSourceStat
{
    GET_DATA = 0,

    /// <summary>The server knows none.</summary>
    REQ_NO_DATA = 1,

    /// <summary>The save has them.</summary>
    NO_REQ = 2,
    REQ_FAIL = 3,
}

/// <summary>What is known of the player as the game starts.</summary>
public sealed class TrackUserStatsCommand(TypeSourceStat type, IReadOnlyDictionary<string, object> statData) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{type}", "offer", "user_data");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        foreach (var (name, value) in statData)
            data[name] = value;
    }
}
