using Kernova.UI.Setup;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

/// <summary>The developers' buttons. Folded up, only the tab stays, and the game can be used.</summary>
public sealed class WindowCheats : UIPanel<Cheats>
{
    /// <summary>All but the tab.</summary>
    [Authored] private SceneObject? _collapseRoot;

    /// <summary>For films.</summary>
    [Authored] private SceneObject? _adButton;

    public bool IsCollapsed
    {
        get => _collapseRoot.Alive() is not { Active: true };
        set
        {
            if (_collapseRoot.Alive() is not { } root)
                return;
            root.Active = !value;
            _adButton.Alive()?.Active = !value;
        }
    }

    public override void InitWith(Cheats? setup) => IsCollapsed = setup is { IsCollapsed: true };

    public override void Show()
    {
        base.Show();
        CheatController.Instance.IsWindowActive = true;
    }

    public override void Close()
    {
        base.Close();
        CheatController.Instance.IsWindowActive = false;
    }
}

/// <summary>The tab.</summary>
public sealed class CheatHideCheats : CheatsButton
{
    private bool _wasCollapsed;

    public override void Function()
    {
        if (ParentWindow is { } panel)
            panel.IsCollapsed = !panel.IsCollapsed;
    }

    protected override void OnFrame()
    {
        if (ParentWindow is not { } panel || panel.IsCollapsed == _wasCollapsed)
            return;
        _wasCollapsed = panel.IsCollapsed;
        Label = _wasCollapsed ? "SHOW CHEATS" : "HIDE CHEATS";
    }
}

public sealed class CheatsClose : CheatsButton
{
    public override void Function() => CheatController.Instance.CloseCheats();
}

/// <summary>One of the two invisible buttons that knock at the gate.</summary>
public sealed class CheatPressLeftCheatButton : CheatsButton
{
    public override void Function() => CheatController.Instance.CheckCheats(isLeftPress: true);
}

/// <inheritdoc cref="CheatPressLeftCheatButton"/>
public sealed class CheatPressRightCheatButton : CheatsButton
{
    public override void Function() => CheatController.Instance.CheckCheats(isLeftPress: false);
}
