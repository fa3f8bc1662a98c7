using Kernova.Analytics;

namespace Mirel.Quests.Ui;

/// <summary>The player looks at a quest, or goes where one of its tasks leads.</summary>
public sealed class TrackBookActionCommand(QuestLineTypeEnum questType, string questName, TrackBookActionCommand.ActionType action, int taskID)
    : AbstractTrackCommand
{
    public const int NoTask = -1;

    public enum BookType
    {
        ml_book = 0,
        sq_book = 1,
    }

    public enum ActionType
    {
        open = 0,
        explain = 1,
        loupe = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        var book = questType == QuestLineTypeEnum.MainQuestLine ? BookType.ml_book : BookType.sq_book;
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{action}", "ui", $"{book}", questName);
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (action != ActionType.open && taskID != NoTask)
            data["task"] = taskID;
    }
}

/// <summary>The player wants to know more.</summary>
public sealed class TrackOpenInfoWindowCommand(string info) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("help", "ui", info);
}

/// <summary>The player has chosen a questline among all.</summary>
public sealed class TrackClickOnQuestLineInNavigationCommand(string categoryName, GlobalQuestLine questLine, int index, int totalCount) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("click", "ui", "sq", questLine.Name);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["category"] = categoryName;
        data["cat_pos"] = $"{index + 1}/{totalCount}";
        data["status"] = questLine.IsNew ? "new" : $"{questLine.CurrentState}".ToLowerInvariant();
    }
}

/// <summary>The player has opened the list of all questlines.</summary>
public sealed class TrackManualOpenQuestLinesNavigationCommand : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("open", "ui", "sq", "navigation");
}

/// <summary>Something is in the player's way, or no longer.</summary>
public sealed class TrackObstacleStateCommand(string name, TrackObstacleStateCommand.ObstacleState state) : AbstractTrackCommand
{
    public enum ObstacleState
    {
        Start = 0,
        Finish = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{state}", "content", "obstacle", name);
}
