namespace Mirel.Quests.Ui;

/// <summary>A place of a questline: still closed, open to travel to, or done.</summary>
public sealed class QuestLineWaypointItem : Component
{
    private static readonly Color LockedColor = new(0.0245f, 0.2206f, 0.4069f);

    [Authored] private Text _title;
    [Authored] private Image _icon;
    [Authored] private Button _button;

    /// <summary>The station itself, and what grows before it.</summary>
    [Authored] private Image _mask, _bushes;

    /// <summary>From the one before it.</summary>
    [Authored] private SceneObject _way;
    [Authored] private SceneObject _statusLocked;
    [Authored] private SceneObject _statusComplete;

    /// <summary>Around the place where the journey goes on.</summary>
    [Authored] private SceneObject _glow;

    private SectionQuestLineProgress? _window;

    public string? Location { get; private set; }

    public bool IsActive { get; private set; }

    public QuestLineWaypointStateEnum CurrentState { get; private set; }

    public bool IsOpen => CurrentState == QuestLineWaypointStateEnum.Available;

    public void Init(TokenQuestLineWaypoint waypoint, SectionQuestLineProgress window, bool isActive, bool isFirst)
    {
        (_window, Location, CurrentState) = (window, waypoint.Location, FindState(waypoint));
        Activate(isActive);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, waypoint.Icon);
        foreach (var picture in (ReadOnlySpan<Image>)[_icon, _mask, _bushes])
        {
            picture.Color = CurrentState == QuestLineWaypointStateEnum.Locked ? LockedColor : Color.White;
            picture.Material = CurrentState == QuestLineWaypointStateEnum.Complete ? ShadersCollection.GrayscaleMaterial : null;
        }
        _way.Active = !isFirst;
        _title.Value = CurrentState == QuestLineWaypointStateEnum.Locked ? "" : Localization.String(waypoint.Title ?? "");
        _button.Interactable = IsOpen;
        _statusLocked.Active = CurrentState == QuestLineWaypointStateEnum.Locked;
        _statusComplete.Active = CurrentState == QuestLineWaypointStateEnum.Complete;
    }

    public void Activate(bool isActive) => IsActive = _glow.Active = isActive;

    /// <summary>Bound to the button.</summary>
    public void Travel() => _window.Alive()?.CloseAndLoadLocation(this);

    private static QuestLineWaypointStateEnum FindState(TokenQuestLineWaypoint waypoint)
    {
        if (!PendingConditions.AreMet(waypoint.ActivationEventsList))
            return QuestLineWaypointStateEnum.Locked;
        if (!PendingConditions.AreMet(waypoint.ClosureEventsList))
            return QuestLineWaypointStateEnum.Available;
        foreach (var interval in waypoint.IntervalsList)
        {
            if (!PendingConditions.AreMet(interval.ActivationEventsList))
                return QuestLineWaypointStateEnum.Locked;
            if (!PendingConditions.AreMet(interval.ClosureEventsList))
                return QuestLineWaypointStateEnum.Available;
        }
        return QuestLineWaypointStateEnum.Complete;
    }
}

public enum QuestLineWaypointStateEnum
{
    Locked = 0,
    Available = 1,
    Complete = 2,
}
