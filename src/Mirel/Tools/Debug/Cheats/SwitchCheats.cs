using Kernova.UI.Setup;

namespace Mirel.Debuggers;

/// <summary>Windows open at once, rewards fly quickly.</summary>
public sealed class CheatChangeAnimation : CheatsSwitch
{
    private const string SKIP_ANIM_PREFS_KEY = "cheats_animation_skip";

    internal static CheatFlag Flag { get; } = new(SKIP_ANIM_PREFS_KEY);

    public static bool IsActive { get => Flag.IsOn; set => Flag.IsOn = value; }

    protected override string Name => "UIAnim";

    protected override bool IsOn
    {
        get => IsActive;
        set
        {
            IsActive = value;
            new TrackSettingsCommand(value ? SettingChange.AnimationOff : SettingChange.AnimationOn).Execute();
        }
    }
}

/// <summary>In places everything happens at once: walks, changes, repairs.</summary>
public sealed class CheatChangeSupermanMode : CheatsSwitch
{
    private const string SUPERMAN_PREFS_KEY = "cheats_superman";

    internal static CheatFlag Flag { get; } = new(SUPERMAN_PREFS_KEY);

    public static bool IsActive { get => Flag.IsOn; set => Flag.IsOn = value; }

    protected override string Name => "Superman";

    protected override bool IsOn
    {
        get => IsActive;
        set
        {
            IsActive = value;
            new TrackSettingsCommand(value ? SettingChange.SkipOff : SettingChange.SkipOn).Execute();
        }
    }
}

/// <summary>Levels are won as they start.</summary>
public sealed class CheatSkipMatch3Mode : CheatsSwitch
{
    private const string SKIP_M3_PREFS_KEY = "cheats_skip_m3";

    internal static CheatFlag Flag { get; } = new(SKIP_M3_PREFS_KEY);

    public static bool IsActive { get => Flag.IsOn; set => Flag.IsOn = value; }

    protected override string Name => "M3 Skip";

    protected override bool IsOn { get => IsActive; set => IsActive = value; }
}

/// <summary>Scripts tell nothing.</summary>
public sealed class CheatsSkipDialogs : CheatsSwitch
{
    private const string SKIP_DIALOG_PREFS_KEY = "cheats_dialog_skip";

    internal static CheatFlag Flag { get; } = new(SKIP_DIALOG_PREFS_KEY);

    public static bool IsActive { get => Flag.IsOn; set => Flag.IsOn = value; }

    protected override string Name => "Skip Dialogs";

    protected override bool IsOn { get => IsActive; set => IsActive = value; }
}

/// <summary>Windows that come up by themselves are passed over.</summary>
public sealed class CheatBypassWindows : CheatsSwitch
{
    protected override string Name => "No popups";

    protected override bool IsOn { get => GameplayDebugger.NeedBypassWindows; set => GameplayDebugger.NeedBypassWindows.Value = value; }
}

/// <summary>The next start goes on at the time of the save.</summary>
public sealed class CheatUseSavedTime : CheatsSwitch
{
    protected override string Name => "Saved time";

    protected override bool IsOn { get => GameplayDebugger.UseSavedTime; set => GameplayDebugger.UseSavedTime.Value = value; }
}

/// <summary>The next start asks for consent, wherever it is.</summary>
public sealed class CheatInEurope : CheatsSwitch
{
    protected override string Name => "In Europe";

    protected override bool IsOn { get => GameplayDebugger.IsEuropeGdpr; set => GameplayDebugger.IsEuropeGdpr.Value = value; }
}

/// <summary>What the game asks of the developers' switches.</summary>
public sealed class CheatSwitches : IDebugSwitches
{
    public bool AreAnimationsSkipped => CheatChangeAnimation.IsActive;

    public bool IsWorldHurried => CheatChangeSupermanMode.IsActive || ScriptingDebugger.IsSkippingNow;

    public bool AreDialogsSkipped => CheatsSkipDialogs.IsActive || ScriptingDebugger.IsSkippingNow;

    public bool AreLevelsSkipped => CheatSkipMatch3Mode.IsActive;

    public bool IsInEurope => SysConsts.IsDebug && GameplayDebugger.IsEuropeGdpr;

    public static void Restore()
    {
        InterfaceNeighbours.Debug = new CheatSwitches();
        CheatChangeAnimation.Flag.Restore();
        CheatChangeSupermanMode.Flag.Restore();
        CheatSkipMatch3Mode.Flag.Restore();
        CheatsSkipDialogs.Flag.Restore();
        DevEditorsGameHelper.Restore();
    }

    public bool TryBypassWindow(AbstractSetup setup) => GameplayDebugger.TryBypassWindow(setup);
}
