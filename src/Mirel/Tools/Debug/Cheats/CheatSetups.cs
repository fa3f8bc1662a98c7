namespace UI.Setup.Dev;

/// <summary>The developers' buttons over the game.</summary>
public sealed class Cheats : Kernova.UI.Setup.AbstractSetup
{
    private Cheats() { }

    public bool IsCollapsed { get; private init; }

    public override bool CreateWhileLoading => true;

    public static Cheats Create(bool isCollapsed) => new() { IsCollapsed = isCollapsed };
}

/// <summary>Moves the game's clock.</summary>
public sealed class ChangeTime : AbstractWindow
{
    public override bool CreateWhileLoading => true;
}

/// <summary>Opens any window, with made-up content.</summary>
public sealed class CheatsOpenWindow : AbstractWindow;
