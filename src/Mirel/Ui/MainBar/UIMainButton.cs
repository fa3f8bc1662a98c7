using Kernova.UI.Setup;
using UI.Setup.MainUI;
using UI.Setup.Tweak;

namespace Kernova.UI;

public enum HideDirection
{
    /// <summary>It appears and vanishes without moving.</summary>
    Undefined = 0,
    Up = 1,
    Down = 2,
    Left = 3,
    Right = 4,
}

public interface IUIPanel
{
    bool IsShowed { get; }

    void Show(bool visible);
}

/// <summary>A button of the main bar. It slides out of the screen and in again, on real time.</summary>
public abstract class UIMainButton<TSetup> : UIPanel<TSetup>, IUIPanel, IBaseUIButton where TSetup : AbstractMainButtonElement
{
    /// <summary>So far it may still have to slide when a tap is meant for it.</summary>
    private const float ReadyPart = 0.3f;

    [Authored] private HideDirection _hideDirection;

    /// <summary>The child that slides.</summary>
    [Authored] private SceneObject? _baseVisual;

    [Authored] private Curve _hideCurve = Curve.EaseInOut;
    [Authored] private float _showAnimationTime = 0.5f;
    [Authored] private float _hideAnimationTime = 0.5f;
    [Authored] private float _moveDistance = 100;

    /// <summary>0 fully shown, 1 hidden.</summary>
    private float _hiddenPart = 1;

    private double _shownSince;

    /// <summary>The state it is heading for.</summary>
    public virtual bool IsShowed { get; private set; }

    private bool IsAnimated => _hideDirection != HideDirection.Undefined;

    private bool IsAnimationInProcess => IsAnimated && (IsShowed ? _hiddenPart > 0 : _hiddenPart < 1);

    public override void InitWith(TSetup? setup)
    {
        Init();
        UpdateView();
    }

    public override void Show() => SetShowed(true);

    public virtual void Show(bool visible)
    {
        if (visible)
            Show();
        else
            Hide();
    }

    public void Hide() => SetShowed(false);

    public void HideInstant()
    {
        _hiddenPart = 1;
        Hide();
    }

    /// <summary>A reusable button stays.</summary>
    public void Remove() => InterfaceController.Instance.RemoveUIButton(this);

    /// <summary>
    /// Bound to the click in the template. A button that is already leaving does nothing any more, nor does one that has just set
    /// out, or that came under a quick finger: the player still taps through what was there before.
    /// </summary>
    public virtual void OnButtonClick()
    {
        if (IsShowed && _hiddenPart < ReadyPart && !Game.Current.Touches.AreOlderThan(_shownSince))
            OnButtonClickWhenReady();
    }

    protected virtual void Init() { }

    protected virtual void OnButtonClickWhenReady() { }

    /// <summary>Where a part of it will be once it has slid in: what flies there aims at this.</summary>
    protected Vector2? RestingPlaceOf(SceneObject? part)
    {
        if (part.Alive() is not { } aim)
            return null;
        var offset = IsAnimated ? _baseVisual.Alive()?.LocalPosition ?? default : default;
        return (aim.Position - offset * Owner.WorldScale).AsVector2();
    }

    protected override void OnLateFrame()
    {
        if (!IsAnimationInProcess)
            return;
        _hiddenPart = Math.Clamp(_hiddenPart + Time.RealDelta / (IsShowed ? -_showAnimationTime : _hideAnimationTime), 0, 1);
        UpdateView();
    }

    private void SetShowed(bool isShowed)
    {
        if (isShowed && !IsShowed)
            _shownSince = Time.RealNow;
        IsShowed = isShowed;
        if (!IsAnimated)
            _hiddenPart = isShowed ? 0 : 1;
        UpdateView();
    }

    private void UpdateView()
    {
        if (IsShowed && !Owner.Active)
        {
            Owner.Active = true;
            // The group makes room within this frame.
            Owner.Parent?.Area?.LayOut();
        }
        else if (!IsShowed && _hiddenPart >= 1)
        {
            Owner.Active = false;
        }
        if (!IsAnimated || _baseVisual.Alive() is not { } visual)
            return;
        var direction = _hideDirection switch
        {
            HideDirection.Up => Vector2.UnitY,
            HideDirection.Down => -Vector2.UnitY,
            HideDirection.Left => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        visual.LocalPosition = new Vector3(direction * (_hideCurve.At(_hiddenPart) * _moveDistance), 0);
    }
}

public sealed class SettingsUIButton : UIMainButton<SettingsButton>
{
    protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(Settings.Create());
}
