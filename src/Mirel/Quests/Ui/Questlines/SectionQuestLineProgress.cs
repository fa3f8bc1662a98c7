using Mirel.App;
using Mirel.Content;
using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>A running questline as a journey: its places in a row, of which the player can travel to those that are open.</summary>
public sealed class SectionQuestLineProgress : QuestlineSection<Progress>
{
    /// <summary>The first is the template and stays hidden.</summary>
    [Authored] private List<QuestLineWaypointItem> _waypointsItems = [];

    [Authored] private ScrollView _progressScroll = null!;
    [Authored] private UITimerPanelHolder _timerHolder = null!;

    private GlobalQuestLine _qline = null!;
    private string? _pointer;

    public override void InitWith(Progress? setup)
    {
        if (setup is not null)
            (_qline, _pointer) = (setup.Questline, setup.Pointer);
        base.InitWith(setup);
    }

    public override void OnShow()
    {
        base.OnShow();
        _qline.OnQuestLineExpired += OnQuestlineExpired;
        Loom.CallInNextFrame(ScrollToWaypoint);
        // It may have ended under another window.
        if (!_qline.IsActive)
            Loom.CallInNextFrame(() => OnQuestlineExpired(_qline));
    }

    public override void OnHide()
    {
        _qline.OnQuestLineExpired -= OnQuestlineExpired;
        base.OnHide();
    }

    public void CloseAndLoadLocation(QuestLineWaypointItem waypoint)
    {
        Close();
        LoadLocationCommand.CreateAndExecute(waypoint.Location);
    }

    protected override void SetVariables()
    {
        var config = _qline.QuestLine;
        ShowQuestline(config, Localization.String(config.Description ?? ""), "mobile.window.adventure.autostart.reward.title", config.RewardList);
        SetSubTitle("");
        ShowTime();
        DisableAllListItems(_waypointsItems);
        for (int i = 0; i < (config.Waypoints?.Count ?? 0); i++)
        {
            var item = GetListItem(_waypointsItems, i + 1);
            item.Init(config.Waypoints![i], this, config.Waypoints[i].Location is { } place && place == _pointer);
            item.Owner.Active = true;
        }
        _progressScroll.Owner.Active = config.Waypoints is { Count: > 0 };
    }

    protected override void SetButtons() => SetMainButton(Localization.String("custom.150"), OnContinueButtonClick);

    private void ShowTime()
    {
        bool hasEnd = _qline.HasEndTime;
        _timerHolder.Show(hasEnd, onlyElement: false);
        if (hasEnd && _timerHolder.GetOrInstantiate() is { } timer)
            CountdownTimer.Init(timer, _qline.EndTime!.Value, _qline.QuestLine.StartWarning, StringFormatter.TimeFormat.Default);
    }

    /// <summary>To the place that was asked for, or to the first open one. The only open one is where the journey goes on.</summary>
    private void ScrollToWaypoint()
    {
        if (IsDestroyed)
            return;
        var shown = _waypointsItems.FindAll(static item => item.Owner.Active);
        var open = shown.FindAll(static item => item.IsOpen);
        if (_pointer is null && open is [var only])
            only.Activate(true);
        if ((_pointer is null ? open.FirstOrDefault() : shown.Find(static item => item.IsActive)) is { } aim && shown.Count > 1)
            _progressScroll.NormalizedPosition = _progressScroll.NormalizedPosition with { X = (float)shown.IndexOf(aim) / (shown.Count - 1) };
    }

    private void OnContinueButtonClick()
    {
        if (_waypointsItems.Find(static item => item.Owner.Active && item.IsActive) is { } active)
        {
            CloseAndLoadLocation(active);
            return;
        }
        Close();
        InterfaceController.Instance.ShowWindow(UI.Setup.Quests.Quest.Create(_qline));
    }

    private void OnQuestlineExpired(GlobalQuestLine questLine)
    {
        if (!IsDestroyed)
            Close();
    }
}

public enum QuestLineWaypointStateEnum
{
    Locked = 0,
    Available = 1,
    Complete = 2,
}

/// <summary>A place of a questline: still closed, open to travel to, or done.</summary>
public sealed class QuestLineWaypointItem : Component
{
    private static readonly Color LockedColor = new(0.0245f, 0.2206f, 0.4069f);
    private static readonly Color CompleteColor = new(0.75f, 0.75f, 0.75f);

    [Authored] private Text _title = null!;
    [Authored] private Image _icon = null!;
    [Authored] private Button _button = null!;
    [Authored] private SceneObject _statusLocked = null!;
    [Authored] private SceneObject _statusComplete = null!;

    /// <summary>Around the place where the journey goes on.</summary>
    [Authored] private SceneObject _glow = null!;

    private SectionQuestLineProgress? _window;

    public string? Location { get; private set; }

    public bool IsActive { get; private set; }

    public QuestLineWaypointStateEnum CurrentState { get; private set; }

    public bool IsOpen => CurrentState == QuestLineWaypointStateEnum.Available;

    public void Init(TokenQuestLineWaypoint waypoint, SectionQuestLineProgress window, bool isActive)
    {
        (_window, Location, CurrentState) = (window, waypoint.Location, FindState(waypoint));
        Activate(isActive);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, waypoint.Icon);
        _icon.Color = CurrentState switch
        {
            QuestLineWaypointStateEnum.Locked => LockedColor,
            QuestLineWaypointStateEnum.Complete => CompleteColor,
            _ => Color.White,
        };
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
