namespace Mirel.Quests.Ui;

/// <summary>Points from the edge of the screen at what the next task wants here, as long as neither that nor its bubble can be seen. A tap brings the view there.</summary>
public sealed class QuestPointerGuide : Component
{
    [Authored] private UIMainQuestPointer _pointer;
    [Authored] private SceneObject _visual;

    private TokenTask? _task;
    private LocationObject? _aim;

    /// <summary>In which it was found: another one may mean that something else is to be done.</summary>
    private ObjectState? _state;
    private bool _isStale = true;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    /// <summary>The player looks at the place and is not being led elsewhere.</summary>
    private static bool IsFree => InterfaceController.Instance.IsMainUIActive && !ObjectScene.IsTellingStory && !InterfaceNeighbours.Course.IsTutorialActive && !PointingHand.IsPointing;

    /// <summary>Bound to the picture.</summary>
    public void ShowTarget()
    {
        if (_task is { } task)
            Manager.FocusOnTaskTarget(task);
    }

    protected override void OnCreated()
    {
        _visual.Active = false;
        PanelsVisiblityManager.Instance.OnActivityChange += OnActivityChange;
        Manager.QuestStarted += OnQuestChange;
        Manager.QuestChanged += OnQuestChange;
        Manager.QuestCompleted += OnQuestChange;
    }

    protected override void OnDestroyed()
    {
        if (PanelsVisiblityManager.HasInstance())
            PanelsVisiblityManager.Instance.OnActivityChange -= OnActivityChange;
        if (!GlobalQuestManager.HasInstance())
            return;
        Manager.QuestStarted -= OnQuestChange;
        Manager.QuestChanged -= OnQuestChange;
        Manager.QuestCompleted -= OnQuestChange;
    }

    protected override void OnFrame()
    {
        bool isFree = IsFree;
        if (isFree && (_isStale || _aim is { IsDestroyed: true } || _aim?.State != _state))
            FindAim();
        if (isFree && _aim?.SceneObject is { } thing)
            _pointer.Pos = thing.Position;
        _visual.Active = isFree && _aim is not null && !_pointer.IsDefaultState && !LocationNeighbours.Bubbles.IsSeen(_aim);
    }

    private void FindAim()
    {
        _isStale = false;
        _task = Manager.GetActiveQuest()?.FindNextTask()?.Config;
        _aim = _task is null ? null : GlobalQuestManager.FindTaskAim(_task);
        _state = _aim?.State;
    }

    private void OnActivityChange(bool isActive) => _isStale |= isActive;

    private void OnQuestChange(TokenQuest quest, ObjectQuest changed) => _isStale = true;
}
