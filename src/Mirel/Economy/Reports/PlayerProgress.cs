using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>The player has come to another level of experience.</summary>
public sealed class TrackLevelProgressCommand(string newLevel, TrackLevelProgressCommand.LevelTrackingCommand command) : AbstractTrackCommand
{
    public enum LevelTrackingCommand
    {
        None = 0,
        Start = 1,
        Finish = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{command}", "content", "level", "level_" + newLevel);
}

/// <summary>What a thing of a place costs this player, from its first offer until it is paid.</summary>
/// <param name="quest">Names of those that are active.</param>
public sealed class TrackPaywallCommand(TrackPaywallCommand.EName eventName, string objectName, string segment, string cluster, string quest, string state)
    : AbstractTrackCommand
{
    public enum EName
    {
        start = 0,

        /// <summary>It has got easier.</summary>
        compl_ch = 1,
        finish = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{eventName}", "content", "paywall", objectName);

    protected override void BaseFillData(AnalyticsGameDataVO data) =>
        (data["segment"], data["cluster"], data["quest"], data["state"]) = (segment, cluster, quest, state);
}
