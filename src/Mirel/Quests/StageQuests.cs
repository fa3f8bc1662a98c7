namespace Mirel.Quests;

/// <summary>Tells objects that take several levels which task asks for them.</summary>
public sealed class StageQuests : IStageQuests
{
    public string? ActiveQuest => Active?.Name;

    private static ObjectQuest? Active => GlobalQuestManager.Instance.GetActiveQuest();

    public IStageTask? FindOpenTask(LocationObject obj) =>
        Active is { TaskList: { } tasks } quest
        && tasks.FirstOrDefault(task => !task.IsComplete && GlobalQuestManager.GetTargetLocationObject(task.Config) == obj && task.IsOpened(quest)) is { } found
            ? new StageTask(found)
            : null;

    public void ReportStage(MultitaskSession session)
    {
        if (Active is not { } quest || GlobalQuestManager.Instance.FindQuestLine(quest.QuestLine.Self) is not { } questLine)
            return;
        var task = quest.TaskList?.FirstOrDefault(task => task.Config.Id == session.Task?.Id);
        new TrackTaskCommand(task is null ? "" : questLine.GetTaskPath(task.Config, quest), quest.Name, TrackTaskCommand.State.Progress, session.Stage).Execute();
    }

    private sealed class StageTask : IStageTask
    {
        private readonly TokenTask _config;

        public StageTask(ObjectTask task)
        {
            _config = task.Config;
            task.OnTaskCompleted += _ => Completed?.Invoke();
        }

        public event Action? Completed;

        public int? Id => _config.Id;

        public string Title => Localization.String(_config.Description ?? "");

        public TokenLibObject? Icon => _config.Icon;

        public LocationObject? Target => GlobalQuestManager.GetTargetLocationObject(_config);
    }
}
