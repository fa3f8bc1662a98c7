using UI.Setup;

namespace Kernova.UI;

/// <summary>Moments in the life of a window, for the parts that follow it.</summary>
public interface IAnimatedWindow
{
    Action? WindowShow { get; set; }

    Action? WindowShowAnimationComplete { get; set; }

    Action? WindowHide { get; set; }

    Action? WindowStartCloseAnimation { get; set; }

    Action? WindowClose { get; set; }

    bool IsReusable { get; }

    void ProcessAdditionalAnimation();

    void CompleteAdditionalAnimation();
}

/// <summary>A window that grows when it opens and shrinks when it closes. It moves on real time: the game's stands still under windows.</summary>
public abstract class AnimatedUIBaseWindow<TSetup> : UIBaseWindow<TSetup>, IAnimatedWindow where TSetup : AbstractWindow
{
    private enum AnimationType
    {
        Show = 0,
        Hide = 1,
    }

    [Authored] private SceneObject? _animationTransform;
    [Authored] private float _windowAnimationTime = 0.25f;
    [Authored] private bool _useUnscaledDeltaTime = true;
    [Authored] private Curve _sizeAnimation = new(new CurveKey(0, 0.5f, 0, 1), new CurveKey(0.7f, 1.03f), new CurveKey(1, 1));
    [Authored] private Curve _hideAnimation = new(new CurveKey(0, 0, 0, 2.5f), new CurveKey(0.7f, 1.03f), new CurveKey(1, 1));
    [Authored] private Vector3 _originalScale = Vector3.One;

    /// <summary>The screen that the window has grown for.</summary>
    private Vector2 _screen;
    private float _growth = 1;
    private float _animationTimer;
    private AnimationType _animationType;
    private bool _isAnimatingNow;
    private bool _isWaitAdditionalAnimation;
    private int _readyResourcesCount;
    private double _shownSince;

    /// <summary>The stack still has the window while a fragment finishes its farewell.</summary>
    private Action? _pendingClose;

    public Action? WindowShow { get; set; }

    public Action? WindowShowAnimationComplete { get; set; }

    public Action? WindowHide { get; set; }

    public Action? WindowStartCloseAnimation { get; set; }

    public Action? WindowClose { get; set; }

    /// <summary>Parts that follow the window.</summary>
    [Authored]
    public List<AbstractWindowFragment> Fragments { get; private set; } = [];

    [Authored]
    public bool UseAnimation { get; set; } = true;

    /// <summary>Up to the frame in which it stands, or has gone.</summary>
    public bool IsAnimating => _isAnimatingNow;

    /// <summary>Closed, but a fragment still says goodbye.</summary>
    protected bool IsClosing => _pendingClose is not null;

    /// <summary>It moves, or has come under a quick finger. What costs something waits for a tap that is meant for it.</summary>
    protected bool IsTooEarly => IsAnimating || Game.Current.Touches.AreOlderThan(_shownSince);

    protected virtual bool HasAdditionalAnimation => false;

    /// <summary>So many calls of <see cref="OnResourceReady"/> end the wait for the window's own content.</summary>
    protected virtual int ResourcesToAnimateCount => 0;

    /// <summary>All of it but its backdrop.</summary>
    protected SceneObject Content => _animationTransform.Alive() ?? Owner;

    [AlwaysAlive]
    private AnimatedTitleComponent? AnimatedTitle => (TitleDecor as AnimatedTitleComponent).Alive();

    private bool NeedAnimations => UseAnimation && !InterfaceNeighbours.Debug.AreAnimationsSkipped;

    public override void InitWith(TSetup? setup)
    {
        foreach (var fragment in Fragments)
            fragment.Init(this, setup);
        base.InitWith(setup);
        (_isAnimatingNow, _animationTimer, _screen) = (false, 0, default);
        if (!NeedAnimations || !_sizeAnimation.HasKeys)
        {
            // It has shrunk to nothing when it closed while windows still moved.
            if (_animationType == AnimationType.Hide)
                Content.LocalScale = _originalScale * _growth;
            return;
        }
        _animationTimer = _windowAnimationTime;
        if (HasAdditionalAnimation)
            UpdateWaitingVisual(true);
        _animationType = AnimationType.Show;
        AnimateWindow(0);
    }

    public override void OnShow()
    {
        base.OnShow();
        _shownSince = Time.RealNow;
        if (NeedAnimations)
            AnimatedTitle?.PlayOpenAnimation();
        WindowShow?.Invoke();
        if (!IsAnimating)
            Loom.CallInNextFrame(() =>
            {
                if (!IsDestroyed && Owner.Active)
                    OnWindowShowAnimationComplete();
            });
    }

    public override void OnHide()
    {
        WindowHide?.Invoke();
        base.OnHide();
    }

    public override void OnCloseButtonPressed() => CloseWindowAnimated();

    public override void OnBackButtonPressed()
    {
        if (!_isAnimatingNow && !_isWaitAdditionalAnimation)
            base.OnBackButtonPressed();
    }

    /// <summary>A second request while the window moves is ignored.</summary>
    public virtual void CloseWindowAnimated()
    {
        if (IsDestroyed || IsAnimating || _pendingClose is not null)
            return;
        if (!NeedAnimations)
        {
            Close();
            return;
        }
        Background.Alive()?.UnfadeBackground(_windowAnimationTime);
        _animationTimer = _windowAnimationTime;
        _animationType = AnimationType.Hide;
        AnimatedTitle?.PlayCloseAnimation();
        PlayClosing();
        WindowStartCloseAnimation?.Invoke();
        AnimateWindow(0);
    }

    /// <summary>The window is wanted again: what is left of its closing happens now.</summary>
    public override void CompleteClosing()
    {
        if (IsAnimating && _animationType == AnimationType.Hide)
            Close();
        _pendingClose?.Invoke();
    }

    /// <summary>Cuts a running animation short. The window leaves the stack once its fragments have finished.</summary>
    public override void Close()
    {
        if (_pendingClose is not null)
            return;
        if (_isAnimatingNow && _animationType == AnimationType.Show)
            CompleteWindowAnimation();
        (_isAnimatingNow, _animationTimer) = (false, 0);
        WindowClose?.Invoke();
        float delay = GetFragmentsDelayForClose();
        if (delay <= 0)
        {
            base.Close();
            return;
        }
        _pendingClose = () =>
        {
            _pendingClose = null;
            base.Close();
        };
        var pending = _pendingClose;
        Loom.DelayCall(() =>
        {
            if (_pendingClose == pending)
                pending();
        }, delay);
    }

    public virtual void ProcessAdditionalAnimation() => WaitForAnimation(true);

    public virtual void CompleteAdditionalAnimation() => WaitForAnimation(false);

    protected void OnResourceReady()
    {
        if (++_readyResourcesCount == ResourcesToAnimateCount)
            CompleteAdditionalAnimation();
    }

    protected virtual void OnWindowShowAnimationComplete()
    {
        WindowShowAnimationComplete?.Invoke();
        if (!_isWaitAdditionalAnimation)
            UpdateWaitingVisual(false);
    }

    protected virtual void UpdateWaitingVisual(bool isWaiting)
    {
        ButtonClose.Alive()?.Owner.Active = !isWaiting;
    }

    /// <summary>When the window opens, and when the game's own window has changed its size.</summary>
    protected virtual void FitScreen()
    {
        _screen = Screen.Size;
        float before = _growth;
        _growth = Owner.Area is { } area ? WindowGrowth.Find(Content, area.WorldRect) : 1;
        if (!_isAnimatingNow && _growth != before)
            Content.LocalScale = _originalScale * _growth;
    }

    protected override void OnLateFrame()
    {
        if (_screen != Screen.Size)
            FitScreen();
        if (_animationTimer > 0)
        {
            _animationTimer = MathF.Max(0, _animationTimer - (_useUnscaledDeltaTime ? Time.RealDelta : Time.Delta));
            AnimateWindow(_animationTimer / _windowAnimationTime);
        }
        else if (_isAnimatingNow)
        {
            CompleteWindowAnimation();
        }
    }

    /// <param name="left">1 when the animation begins, 0 at its end.</param>
    private void AnimateWindow(float left)
    {
        _isAnimatingNow = true;
        float size = _animationType == AnimationType.Show ? _sizeAnimation.At(1 - left) : _hideAnimation.At(left);
        Content.LocalScale = _originalScale * (size * _growth);
    }

    private void CompleteWindowAnimation()
    {
        (_isAnimatingNow, _animationTimer) = (false, 0);
        if (_animationType == AnimationType.Hide)
            Close();
        else
            OnWindowShowAnimationComplete();
    }

    private void WaitForAnimation(bool isWaiting)
    {
        _isWaitAdditionalAnimation = isWaiting;
        ButtonClose.Alive()?.Owner.Active = !isWaiting;
    }

    private float GetFragmentsDelayForClose() => Fragments.Select(fragment => fragment.CloseAnimationDelay).Append(0).Max();
}
