namespace Engine;

public enum ControlState
{
    Normal,

    /// <summary>The mouse is over it.</summary>
    Hovered,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>How a control looks in one state; what is left out stays as it is.</summary>
public sealed class ControlLook
{
    public Sprite? Sprite;

    /// <summary>Multiplied with the picture.</summary>
    public Color? Color;
}

/// <summary>Something to use: it answers touches while it is interactable and shows its state on a graphic.</summary>
[Requires(typeof(Area))]
public abstract class Control : Component, ITouchDown, ITouchUp, ITouchEnter, ITouchExit
{
    private bool _isHovered;
    private ControlState? _shown;
    private Color? _ownColor;

    /// <summary>Apart from <see cref="Component.Enabled"/>: a control that is not interactable still shows, and keeps touches from what lies behind.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            RefreshLook();
        }
    } = true;

    /// <summary>Shows the state; without one it is the first graphic on the object.</summary>
    [Authored]
    public Graphic? Target { get; set; }

    [Authored]
    public ControlLook? Hovered { get; set; }

    [Authored]
    public ControlLook? Pressed { get; set; }

    [Authored]
    public ControlLook? Selected { get; set; }

    [Authored]
    public ControlLook? Disabled { get; set; }

    public bool IsPressed { get; private set; }

    /// <summary>Interactable itself, and so are all groups around it.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!Interactable)
                return false;
            for (var o = Owner; o is not null; o = o.Parent)
            {
                if (o.Get<CanvasGroup>() is not { Enabled: true } group)
                    continue;
                if (!group.Interactable)
                    return false;
                if (group.IgnoreParents)
                    return true;
            }
            return true;
        }
    }

    public ControlState State => !IsInteractable ? ControlState.Disabled
        : IsPressed ? ControlState.Pressed
        : Game.Current.Touches.Selected == Owner ? ControlState.Selected
        : _isHovered ? ControlState.Hovered
        : ControlState.Normal;

    public virtual void OnTouchDown(TouchEvent touch)
    {
        IsPressed = IsInteractable;
        RefreshLook();
    }

    public virtual void OnTouchUp(TouchEvent touch)
    {
        IsPressed = false;
        RefreshLook();
    }

    public virtual void OnTouchEnter(TouchEvent touch)
    {
        // Fingers don't hover.
        _isHovered = touch.Id == Touch.MouseId;
        RefreshLook();
    }

    public virtual void OnTouchExit(TouchEvent touch)
    {
        _isHovered = false;
        RefreshLook();
    }

    protected internal override void OnEnabled() => RefreshLook();

    protected internal override void OnDisabled() => (IsPressed, _isHovered) = (false, false);

    internal void RefreshLook()
    {
        if (!IsRunning || State is var state && state == _shown)
            return;
        _shown = State;
        Show(State);
    }

    /// <summary>The state has changed.</summary>
    protected virtual void Show(ControlState state)
    {
        if ((Target.Alive() ?? Get<Graphic>()) is not { } target)
            return;
        var look = state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Selected => Selected,
            ControlState.Disabled => Disabled,
            _ => null,
        };
        if (target is Image image)
            image.OverrideSprite = look?.Sprite;
        if (look?.Color is { } color)
        {
            _ownColor ??= target.Color;
            target.Color = _ownColor.Value * color;
        }
        else if (_ownColor is { } own)
        {
            target.Color = own.WithAlpha(target.Color.A);
            _ownColor = null;
        }
    }
}
