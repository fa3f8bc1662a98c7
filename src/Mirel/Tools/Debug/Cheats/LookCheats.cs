using Offers;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

public sealed class CheatShowWindow : CheatsButton
{
    public override void Function() => ShowInstead(new CheatsOpenWindow());
}

public sealed class CheatShowStatWindow : CheatsButton
{
    public override void Function() => ShowInstead("StatWindow", Stats.StatDebugData);
}

public sealed class CheatShowOffers : CheatsButton
{
    public override void Function() => ShowInstead("OffersWindow", OffersModel.Instance.OffersDebugData);
}

public sealed class CheatShowLivingThings : CheatsButton
{
    public override void Function() => ShowInstead("LivingThings", new LivingThings());
}

/// <summary>Frames in a second, and memory.</summary>
public sealed class CheatShowFPS : CheatsButton
{
    public override void Function()
    {
        FrameCounter.Toggle();
        Refresh();
    }

    protected override void Refresh() => Label = FrameCounter.IsShown ? "Disable FPS/Memory" : "Enable FPS/Memory";
}

public sealed class CheatsToggleConsole : CheatsButton
{
    public override void Function()
    {
        CheatController.Instance.ToggleConsole();
        Refresh();
    }

    protected override void Refresh() => Label = CheatController.Instance.IsConsoleActive ? "hide console" : "show console";
}

/// <summary>How the floor of a place comes to the screen.</summary>
public enum EFloorType
{
    /// <summary>As one picture that is made anew only when it has changed.</summary>
    rendered = 0,

    /// <summary>Tile by tile.</summary>
    direct = 1,
}

public sealed class CheatChangeFloorType : CheatsButton
{
    private static EFloorType Current => CameraController.Instance is { IsFloorRendered: true } ? EFloorType.rendered : EFloorType.direct;

    public override void Function()
    {
        if (CameraController.Instance is { } camera)
            camera.IsFloorRendered = !camera.IsFloorRendered;
        else
            Log.Error("Error: camera to set floor type params is null");
        Refresh();
    }

    protected override void Refresh() => Label = $"Floor = {Current}";
}

/// <summary>Remembers whether somebody wants to see the game's events.</summary>
public sealed class CheatShowDispatch : CheatsButton
{
    private const string PREFS_KEY = "ShowDispatch_IsActive";

    public static bool IsActive { get; private set; }

    public override void Function()
    {
        IsActive = !IsActive;
        Preferences.Set(PREFS_KEY, IsActive ? 1 : 0);
        Refresh();
    }

    protected override void OnStart()
    {
        IsActive = Preferences.GetInt(PREFS_KEY) != 0;
        Refresh();
    }

    protected override void Refresh() => Label = "dispatch " + (IsActive ? "visible" : "hidden");
}
