using Kernova.Analytics;

namespace Scripts.Scripting;

/// <summary>A script has something of its own to tell.</summary>
/// <param name="eventSubtypes">Three at most.</param>
public sealed class TrackCustomInstructionCommand(string? eventName, IReadOnlyList<string>? eventSubtypes) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) =
            (eventName, eventSubtypes?.ElementAtOrDefault(0), eventSubtypes?.ElementAtOrDefault(1), eventSubtypes?.ElementAtOrDefault(2));
}

/// <summary>A place's script was loaded, or the first of its cases runs.</summary>
public sealed class TrackScriptingCommand(TrackScriptingCommand.State state, string clusterName = "", string locationName = "") : AbstractTempTrackCommand
{
    public enum State
    {
        start = 0,
        first_execute = 1,
        end = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{state}", "scripting", locationName, clusterName);
}
