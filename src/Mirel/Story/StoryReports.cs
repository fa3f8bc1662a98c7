using System.Globalization;
using Kernova.Analytics;

namespace Mirel.Story;

/// <summary>The player has answered a question.</summary>
public sealed class TrackChoiceCommand(string? dialogKey, string answerKey) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("choice", "content", "choices", answerKey);

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["dialog"] = dialogKey;
}

public sealed class TrackDialogCommand(string dialogKey, TrackDialogCommand.DialogEvent dialogEvent) : AbstractTrackCommand
{
    public enum DialogEvent
    {
        Start = 0,
        Finish = 1,
        Skip = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{dialogEvent}", "content", "dialog", dialogKey);
}

/// <summary>The player sees a page of the comics at the beginning, or has seen the last one.</summary>
/// <param name="step">The page, from 0.</param>
public sealed class TrackInrtoComixProgressCommand(int step, TrackInrtoComixProgressCommand.ActionType type) : AbstractTrackCommand
{
    public enum ActionType
    {
        Start = 0,
        Finish = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{type}", "content", "comics", step.ToString(CultureInfo.InvariantCulture));
}
