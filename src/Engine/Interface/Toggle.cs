namespace Engine;

/// <summary>On or off. Shows it by a mark, by another picture, or both.</summary>
public class Toggle : Control, ITouchClick
{
    [Authored]
    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowValue();
            if (value)
                Group.Alive()?.Choose(this);
            Changed.Invoke(value);
        }
    }

    /// <summary>There while it is on.</summary>
    [Authored]
    public SceneObject? Mark { get; set; }

    [Authored]
    public Sprite? OnSprite { get; set; }

    /// <summary>Only one of a group is on.</summary>
    [Authored]
    public ToggleGroup? Group { get; set; }

    [Authored]
    public Listeners<bool> Changed { get; } = new();

    public virtual void OnTouchClick(TouchEvent touch)
    {
        if (IsInteractable && !(IsOn && Group.Alive() is { CanBeEmpty: false }))
            IsOn = !IsOn;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
        if (IsOn)
            Group.Alive()?.Choose(this);
    }

    protected override void Show(ControlState state)
    {
        base.Show(state);
        ShowValue();
    }

    private void ShowValue()
    {
        if (OnSprite is not null && (Target.Alive() ?? Get<Graphic>()) is Image image && State != ControlState.Disabled)
            image.OverrideSprite = IsOn ? OnSprite : null;
        if (Mark.Alive() is not { } mark || mark.Active == IsOn)
            return;
        mark.Active = IsOn;
        if (!IsOn || !IsRunning)
            return;
        mark.LocalScale = new Vector3(0.5f);
        Tween.Scale(mark, 1, 0.2f).Ease(Ease.OutBack).InRealTime();
    }
}

/// <summary>Lets one of its toggles be on at a time.</summary>
public sealed class ToggleGroup : Component
{
    [AlwaysAlive]
    private Toggle? _chosen;

    /// <summary>The one that is on can be switched off.</summary>
    [Authored]
    public bool CanBeEmpty { get; set; }

    public Toggle? Chosen => _chosen.Alive() is { IsOn: true } chosen ? chosen : null;

    internal void Choose(Toggle toggle)
    {
        var last = Chosen;
        _chosen = toggle;
        if (last is not null && last != toggle)
            last.IsOn = false;
    }
}
