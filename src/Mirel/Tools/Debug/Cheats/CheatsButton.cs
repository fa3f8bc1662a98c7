namespace Mirel.Debuggers;

/// <summary>A button of the cheats: one small class for each, with what it does in <see cref="Function"/>.</summary>
public abstract class CheatsButton : Component
{
    private Button? _button;
    private Text? _text;

    /// <summary>The panel that it belongs to.</summary>
    [AlwaysAlive]
    protected WindowCheats? ParentWindow => field = field.Alive() ?? Owner.GetInParents<WindowCheats>();

    protected string Label
    {
        set
        {
            _text.Alive()?.Value = value;
        }
    }

    public abstract void Function();

    protected override void OnCreated() => (_button, _text) = (Get<Button>(), Owner.GetInChildren<Text>(inactive: true));

    protected override void OnEnabled()
    {
        _button.Alive()?.Click.Add(Function);
        Refresh();
    }

    protected override void OnDisabled() => _button.Alive()?.Click.Remove(Function);

    /// <summary>Its text follows what it changes.</summary>
    protected virtual void Refresh() { }

    /// <summary>Windows of developers open in place of the panel, which folds up.</summary>
    protected void ShowInstead(UI.Setup.AbstractWindow setup)
    {
        FoldPanel();
        InterfaceController.Instance.ShowWindow(setup);
    }

    /// <inheritdoc cref="ShowInstead(UI.Setup.AbstractWindow)"/>
    protected void ShowInstead<T>() where T : DevWindow, new()
    {
        FoldPanel();
        DevWindow.Toggle<T>();
    }

    /// <inheritdoc cref="ShowInstead(UI.Setup.AbstractWindow)"/>
    protected void ShowInstead(string name, IDebugTextData texts)
    {
        FoldPanel();
        GUIDebugWindowWithText.Open(name, texts);
    }

    protected void FoldPanel()
    {
        ParentWindow?.IsCollapsed = true;
    }
}

/// <summary>Stays on until it is pressed again. Its template has a frame named "On".</summary>
public abstract class CheatsSwitch : CheatsButton
{
    /// <summary>What stands below ON or OFF.</summary>
    protected abstract string Name { get; }

    protected abstract bool IsOn { get; set; }

    public override void Function()
    {
        IsOn = !IsOn;
        Refresh();
    }

    protected override void Refresh()
    {
        Label = IsOn ? $"<b><color=#FFC63A>ON</color></b>\n{Name}" : $"<b><color=#ABA5CA>OFF</color></b>\n{Name}";
        if (Owner.Find("On") is { } frame)
            frame.Active = IsOn;
    }
}

/// <summary>A switch that the rest of the game reads. Games started with <c>--debug</c> find it as it was left; others begin without it.</summary>
public sealed class CheatFlag(string prefsKey)
{
    public bool IsOn
    {
        get;
        set
        {
            field = value;
            if (SysConsts.IsDebug)
                Preferences.Set(prefsKey, value ? 1 : 0);
        }
    }

    public void Restore()
    {
        // Nothing is written here: another run may still want it.
        bool isOn = SysConsts.IsDebug && Preferences.GetInt(prefsKey) == 1;
        if (isOn != IsOn)
            IsOn = isOn;
    }
}
