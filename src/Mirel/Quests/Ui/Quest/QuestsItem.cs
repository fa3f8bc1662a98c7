using Match3.Windows;
using UI;

namespace Mirel.Quests.Ui;

/// <summary>A task in the window of its quest. What can be done now has a button that leads there.</summary>
public sealed class QuestsItem : ListCell
{
    /// <summary>The picture is made in it, as large as it is.</summary>
    [Authored] private Area _icon;

    [Authored] private Button _doItButton;
    [Authored] private AnimatedCheckMark _completionIcon;
    [Authored] private Text _description;

    /// <summary>Lies over the row of a completed task.</summary>
    [Authored] private SceneObject _completedView;

    /// <summary>The green face of the button. Only one task has it.</summary>
    [Authored] private SceneObject _nextView;

    private ObjectQuest? _questObject;
    private ObjectTask? _taskObject;
    private QuestLineTypeEnum _questLineType;
    private string _questName = "";
    private int _taskId;
    private TokenTask? _startStateOfTask;
    private TokenTask? _currentStateOfTask;

    /// <summary>The player is on the way.</summary>
    public event Action<QuestsItem>? OnDoItClick;

    [Authored]
    public StagesPanelView StagesPanelView { get; private set; }

    private static QuestLineVisualStateController Completions => QuestLineVisualStateController.Instance;

    private bool IsComplete =>
        _currentStateOfTask is null || _questObject?.TaskList?.FirstOrDefault(task => task.Config == _currentStateOfTask) is not { IsComplete: false };

    /// <param name="startState">The first task of the config with this number; it has the words and the picture.</param>
    /// <param name="currentState">The one in this place.</param>
    /// <param name="taskObject">Null for a task that was done before the quest went on.</param>
    public void SetTaskCellView(TokenTask startState, TokenTask currentState, ObjectQuest quest, ObjectTask? taskObject, QuestLineTypeEnum questLineType)
    {
        (_startStateOfTask, _currentStateOfTask, _questObject, _taskObject, _questLineType) = (startState, currentState, quest, taskObject, questLineType);
        (_questName, _taskId) = (quest.Name, startState.Id);
        _description.Value = GetText(startState);
        SetIcon();
        SetStages();
        SetCompletion();
    }

    /// <summary>This is what to do first.</summary>
    public void SetNext(bool isNext) => _nextView.Active = isNext;

    /// <summary>Bound to the button.</summary>
    public void InteractWithTaskTarget()
    {
        if (_questObject is null)
            BugTrack.NotifyError(BugData.Get(this).Add("Can't send TrackBookActionCommand, _questObject is null"));
        else
            new TrackBookActionCommand(_questLineType, _questName, TrackBookActionCommand.ActionType.open, _taskId).Execute();
        if (_startStateOfTask is null)
            BugTrack.NotifyError(BugData.Get(this).Add("Can't focus on task, _startStateOfTask is null"));
        else
            GlobalQuestManager.Instance.FocusOnTaskTarget(_startStateOfTask);
        OnDoItClick?.Invoke(this);
    }

    /// <summary>What must be done several times tells how far it is.</summary>
    private string GetText(TokenTask task)
    {
        string text = Localization.String(task.Description ?? "");
        return _taskObject is not null && task.Count() is { All: > 1, Left: > 0 } count ? $"{text} {count.All - count.Left}/{count.All}" : text;
    }

    private void SetIcon()
    {
        if (_startStateOfTask?.Icon is not { } icon)
        {
            ReportIcon(null);
            return;
        }
        var image = _icon.Owner.GetInChildren<Image>(inactive: true) ?? MakeImage();
        ImageLoader.Instance.SetSpriteToImage(image, icon, (error, _) =>
        {
            if (error.Length > 0)
                ReportIcon(error);
        });
    }

    private Image MakeImage()
    {
        var image = new SceneObject("icon", _icon.Owner).Add<Image>();
        (image.KeepsAspect, image.CatchesTouches) = (true, false);
        var area = image.Owner.Area!;
        (area.Anchors, area.SizeDelta, area.AnchoredPosition) = (Anchors.Stretch, default, default);
        return image;
    }

    private void ReportIcon(string? error)
    {
        string message = $"Failed To Set Task Icon! Quest:{_questName}\n";
        if (_startStateOfTask is null)
            message += "Tokentask is null!\n";
        else if (_startStateOfTask.Icon is null)
            message += "Tokentask Icon is null!\n";
        if (_taskObject?.Config.Name is { Length: > 0 } name)
            message += "Task:" + name;
        BugTrack.NotifyError(BugData.Get(this).Add(message + error));
    }

    private void SetStages()
    {
        if (_taskObject is { IsComplete: false })
        {
            int stage = MultitaskSessions.Instance.GetSession(GlobalQuestManager.GetTargetLocationObject(_startStateOfTask!))?.Stage ?? 0;
            StagesPanelView.SetStagesStars(_startStateOfTask!.Stages, stage);
            return;
        }
        var saved = MultitaskSessions.GetSessionFromSave(_questName, _taskId);
        if (saved is null)
            StagesPanelView.SetPointsEnabled(false);
        else
            StagesPanelView.SetStagesStars(saved.TotalStages, saved.Stage);
    }

    /// <summary>What was completed since the last look is celebrated once.</summary>
    private void SetCompletion()
    {
        bool isComplete = IsComplete;
        _doItButton.Owner.Active = !isComplete && _taskObject?.IsOpened(_questObject!) != false;
        _completedView.Active = isComplete;
        _description.Alpha = isComplete ? 0.7f : 1;
        if (!isComplete || Completions.IsTaskCompletionShowed(_questName, _taskId))
        {
            _completionIcon.ShowWithoutAnimation(isComplete);
            return;
        }
        _completionIcon.Animate(null, Completions.GetAnimDelayForTask(_questName, _taskId));
        // Others that show in this frame wait for their turn behind it.
        var (quest, task) = (_questName, _taskId);
        Loom.CallInNextFrame(() => Completions.MarkTaskAsShowed(quest, task));
        SaveFacade.Quests.SetTaskCompletionShowed(_questObject!.QuestLine.Self ?? "", _questName, _taskId, shown: true);
    }
}
