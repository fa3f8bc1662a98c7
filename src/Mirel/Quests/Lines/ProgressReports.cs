/*
 * Describes the progress of quests, tasks and questlines as analytics events. Each command is made
 * with what it reports and then executed; BaseFillEventVO gives the event its name and subtypes,
 * and BaseFillData, where overridden, adds further values. The enum members go out as text, so
 * renaming one changes the event that is reported.
 */
using Kernova.Analytics;

namespace Mirel.Quests;

/// <summary>A quest has begun, or is complete.</summary>
public sealed class TrackQuestProgressCommand(string questTitle, TrackQuestProgressCommand.QuestTrackingCommand command) : AbstractTrackCommand
{
    /// <summary>
    /// The member's name becomes the event name: Finish is sent as "Finish".
    /// </summary>
    public enum QuestTrackingCommand
    {
        None = 0,
        Start = 1,
        Finish = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{command}", "content", "simple_quest", questTitle);
}

/// <param name="taskPath">See <see cref="GlobalQuestLine.GetTaskPath"/>.</param>
/// <param name="stageId">Of a task that takes several levels; else 0.</param>
public sealed class TrackTaskCommand(string taskPath, string questTitle, TrackTaskCommand.State state, int stageId) : AbstractTrackCommand
{
    /// <summary>
    /// Has no None, so a default value would be reported as Finish.
    /// </summary>
    public enum State
    {
        Finish = 0,
        Progress = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{state}", "content", "task", taskPath);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["quest"] = questTitle;
        // The key is left out for 0, so its presence marks a task with levels.
        if (stageId > 0)
            data["stage"] = stageId;
    }
}

/// <summary>A questline has gone on.</summary>
public sealed class TrackClusterProgressCommand(TrackClusterProgressCommand.ClusterProgressType type, GlobalQuestLine questLine) : AbstractTrackCommand
{
    /// <summary>For a questline that was prolonged although nobody can.</summary>
    private const int NoProlongation = -1234567890;

    /// <summary>
    /// Taken when the command is made, so time that passes before the data is filled in doesn't
    /// count. It rests on the end as the questline last read it.
    /// </summary>
    private readonly int _timeLeft = questLine.TimeLeft;

    public enum ClusterProgressType
    {
        None = 0,
        Start = 1,
        Finish = 2,
        Timeout = 3,
        Prolong = 4,
    }

    /// <summary>In seconds; 0 for one without an end.</summary>
    private int Duration => type != ClusterProgressType.Prolong
        ? questLine.QuestLineSettings.DurationSec
        : questLine.QuestLineSettings.Prolong?.DurationSec ?? NoProlongation;

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{type}", "content", "cluster", questLine.Name);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // Set before the check below, so questlines without a duration report their segment too.
        data["segment"] = JConfigUserSegment.ChooseSegment(ESegmentPurpose.Balance).Segment;
        // Without a duration there is no time left to speak of either. NoProlongation isn't 0 and
        // therefore gets through to the report.
        if (Duration == 0)
            return;
        data.Duration = Duration;
        // How early the player was: with an end at 1600 and completion at 1500 this is 100.
        if (type == ClusterProgressType.Finish)
            data.TimeToEnd = _timeLeft;
    }
}

/// <summary>How many questlines besides the main one are being played.</summary>
public sealed class TrackActiveLinesCountCommand : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("info", "content", "act_sq");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // Counted when the event is filled, not when the command is made.
        data["act_sq"] = GlobalQuestManager.Instance.GetActiveQuestLineCount(QuestLineTypeEnum.SideQuestLine);
        data["act_events"] = GlobalQuestManager.Instance.GetActiveQuestLineCount(QuestLineTypeEnum.SpecialQuestLine);
    }
}

/// <summary>A questline has introduced itself.</summary>
public sealed class TrackOpenAutoStartQuestLineCommand(string questLineName) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("start_offer", "ui", "sq", questLineName);
}
