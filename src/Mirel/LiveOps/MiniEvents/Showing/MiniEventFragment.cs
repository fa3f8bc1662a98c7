using Kernova.UI.Setup;
using UI.Setup.Info;

namespace minievents;

/// <summary>Shows mini-events beside a window. They may begin and end while it is open.</summary>
public abstract class AbstractMiniEventFragment : AbstractWindowFragment
{
    /// <summary>Null while the window doesn't show.</summary>
    private int? _seenChanges;

    protected override void OnWindowShow()
    {
        _seenChanges = MiniEvents.Instance.Changes;
        ShowRunning();
    }

    protected override void OnWindowHide() => _seenChanges = null;

    protected override void OnFrame()
    {
        if (_seenChanges is { } seen && seen != MiniEvents.Instance.Changes)
            OnWindowShow();
    }

    protected abstract void ShowRunning();
}

/// <summary>The view of a mini-event. Beside a window nobody has to tap for it: it goes on by itself.</summary>
public sealed class MiniEventFragment : AbstractMiniEventFragment
{
    private const float TimeToLook = 0.8f;

    [Authored] private AbstractMiniEventBehaviourComponent _beh;

    /// <summary>Set where the window tells of one event. When that is over, the next one has no place in it.</summary>
    private AbstractMiniEventInfo? _info;

    public override void Init(IAnimatedWindow parentWindow, AbstractSetup? setup)
    {
        base.Init(parentWindow, setup);
        _info = setup as AbstractMiniEventInfo;
        _beh.Clear();
    }

    protected override void OnWindowHide()
    {
        base.OnWindowHide();
        _beh.DetachView();
    }

    protected override void OnCreated() => _beh.ReadyForUserInput += isReady =>
    {
        if (isReady)
            Loom.DelayCall(() => _beh.Alive()?.ProcessInputFromWindow(), TimeToLook);
    };

    protected override void ShowRunning()
    {
        if (_info is { IsAboutRunningEvent: false } || _beh.IsOver || !_beh.TryAttachView())
            return;
        _beh.AnimateToActualState();
        _beh.ProcessInputFromWindow();
    }
}
