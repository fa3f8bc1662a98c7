using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>A running questline as a journey: its places in a row, of which the player can travel to those that are open.</summary>
public sealed class SectionQuestLineProgress : QuestlineSection<Progress>
{
    /// <summary>The page is higher with a journey than without.</summary>
    private const float JourneyHeight = 120;

    /// <summary>The first is the template and stays hidden.</summary>
    [Authored] private List<QuestLineWaypointItem> _waypointsItems = [];

    [Authored] private ScrollView _progressScroll;
    [Authored] private UITimerPanelHolder _timerHolder;

    private GlobalQuestLine _qline = null!;
    private string? _pointer;
    private float _fullHeight;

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

    /// <summary>Who stands in the place already comes to the quest there.</summary>
    public void CloseAndLoadLocation(QuestLineWaypointItem waypoint)
    {
        if (waypoint.Location.IsFilled() && LoadLocationCommand.GetPath(waypoint.Location) == ObjectScene.GetCurrentLocationName())
        {
            ShowQuest();
            return;
        }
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
            item.Init(config.Waypoints![i], this, config.Waypoints[i].Location is { } place && place == _pointer, isFirst: i == 0);
            item.Owner.Active = true;
        }
        bool isJourney = config.Waypoints is { Count: > 0 };
        _progressScroll.Owner.Active = isJourney;
        var page = _progressScroll.Owner.Parent!.Area!;
        if (_fullHeight == 0)
            _fullHeight = page.Size.Y;
        page.Size = page.Size with { Y = isJourney ? _fullHeight : _fullHeight - JourneyHeight };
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
        ShowQuest();
    }

    private void ShowQuest()
    {
        Close();
        InterfaceController.Instance.CloseWindow<UI.Setup.Questline.Navigation>();
        InterfaceController.Instance.ShowWindow(UI.Setup.Quests.Quest.Create(_qline));
    }

    private void OnQuestlineExpired(GlobalQuestLine questLine)
    {
        if (!IsDestroyed)
            Close();
    }
}
