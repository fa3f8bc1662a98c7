using System.Globalization;
using Kernova.UI.Setup;
using UI;

namespace minievents;

/// <summary>The running mini-events as small signs beside a window. A tap on one tells more.</summary>
public sealed class MiniEventsInfoFragment : AbstractMiniEventFragment
{
    /// <summary>Hang below each other, the highest first.</summary>
    [Authored] private List<SceneObject> _eventContainers = [];

    [Authored] private List<MiniEventIcon> _eventIcons = [];

    public override void Init(IAnimatedWindow parentWindow, AbstractSetup? setup)
    {
        base.Init(parentWindow, setup);
        ShowRunning();
    }

    protected override void ShowRunning()
    {
        int taken = 0;
        foreach (var icon in _eventIcons)
        {
            bool isShown = taken < _eventContainers.Count && icon.Show();
            icon.Owner.Active = isShown;
            if (isShown)
                icon.Owner.SetParent(_eventContainers[taken++]);
        }
        for (int i = 0; i < _eventContainers.Count; i++)
            _eventContainers[i].Active = i < taken;
    }
}

/// <summary>The sign of a mini-event.</summary>
public sealed class MiniEventIcon : Component
{
    [Authored] private MiniEvents.EventType _type;
    [Authored] private Image _icon;

    /// <summary>For a stair: those of a tree and of a teapot. For a scroll, one for each level.</summary>
    [Authored] private List<Sprite> _sprites = [];

    [Authored] private UITimerPanel _timer;
    [Authored] private Text? _counter;
    [Authored] private Image? _progressLine;

    private static UIBeanTreeController Tree => UIBeanTreeController.Instance;

    private static UIMagicScrollController Scroll => UIMagicScrollController.Instance;

    /// <returns>False while no event of its type runs.</returns>
    public bool Show()
    {
        if (MiniEvents.Instance.ActiveEvent(_type) is null)
            return false;
        bool isStair = _type == MiniEvents.EventType.ProgressStair;
        int picture = isStair ? Tree.IsTeapot ? 1 : 0 : Scroll.Progress;
        _icon.Sprite = _sprites[Math.Min(picture, _sprites.Count - 1)];
        _counter.Alive()?.Value = string.Create(CultureInfo.InvariantCulture, $"{Tree.ShowedProgress}/{Tree.MaxProgress}");
        _progressLine.Alive()?.FillAmount = Tree.ShowedProgress / (float)Tree.MaxProgress;
        int? end = isStair ? Tree.EndTime : Scroll.EndTime;
        _timer.Owner.Active = end is not null;
        if (end is not null)
            CountdownTimer.Init(_timer, end.Value, warningTimeInHours: 0, StringFormatter.TimeFormat.Default);
        return true;
    }

    /// <summary>Bound to the sign.</summary>
    public void Tell()
    {
        if (_type == MiniEvents.EventType.ProgressStair)
            Tree.ShowInfo();
        else
            Scroll.ShowInfo();
    }
}
