using Kernova.UI.Setup;

namespace Kernova.UI;

/// <summary>A part of a window that follows its show, hide and close.</summary>
public abstract class AbstractWindowFragment : Component
{
    private double _startClosingAnimationTime;
    private IAnimatedWindow? _parentWindow;

    /// <summary>How long its own farewell lasts; the window waits for it.</summary>
    [Authored]
    public float CloseAnimationTime { get; set; }

    public float CloseAnimationDelay => Owner.ActiveInTree ? CloseAnimationTime - WindowCloseAnimationTimePassed : 0;

    protected float WindowCloseAnimationTimePassed => (float)(Time.Now - _startClosingAnimationTime);

    /// <summary>Before each show of the window.</summary>
    public virtual void Init(IAnimatedWindow parentWindow, AbstractSetup? setup)
    {
        UnsubscribeFromWindow();
        _parentWindow = parentWindow;
        parentWindow.WindowShow += OnWindowShow;
        parentWindow.WindowShowAnimationComplete += OnWindowShowAnimationComplete;
        parentWindow.WindowHide += OnWindowHide;
        parentWindow.WindowStartCloseAnimation += OnWindowStartCloseAnimation;
        parentWindow.WindowClose += OnWindowClose;
    }

    protected virtual void OnWindowShowAnimationComplete() { }

    protected virtual void OnWindowShow() { }

    protected virtual void OnWindowStartCloseAnimation() => _startClosingAnimationTime = Time.Now;

    protected virtual void OnWindowHide() { }

    protected override void OnDestroyed() => UnsubscribeFromWindow();

    /// <summary>A window that is kept tells nothing any more until it is set up again.</summary>
    private void OnWindowClose()
    {
        if (_parentWindow is not { IsReusable: true })
            return;
        UnsubscribeFromWindow();
        OnWindowHide();
    }

    private void UnsubscribeFromWindow()
    {
        if (_parentWindow is not { } window)
            return;
        window.WindowShow -= OnWindowShow;
        window.WindowShowAnimationComplete -= OnWindowShowAnimationComplete;
        window.WindowHide -= OnWindowHide;
        window.WindowStartCloseAnimation -= OnWindowStartCloseAnimation;
        window.WindowClose -= OnWindowClose;
        _parentWindow = null;
    }
}
