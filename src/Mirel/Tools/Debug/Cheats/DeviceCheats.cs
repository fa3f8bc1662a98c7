using Kernova.Utils.Files;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

public sealed class CheatShowABTests : CheatsButton
{
    public override void Function() => ShowInstead(new SelectABTest(null));
}

/// <summary>The player's id, to be put into the list of testers.</summary>
public sealed class CheatSendToClipboard : CheatsButton
{
    public override void Function() => NativeHelper.WriteStringToClipboard(SaveFacade.UserInfo.PersonId ?? "");
}

public sealed class CheatChangeDialogErrors : CheatsSwitch
{
    private const string PrefsKey = "DialogErrors";

    public static bool IsActive { get; private set; }

    protected override string Name => "Dialog errors";

    protected override bool IsOn
    {
        get => IsActive;
        set
        {
            IsActive = value;
            Preferences.Set(PrefsKey, value ? 1 : 0);
        }
    }

    protected override void OnStart()
    {
        IsActive = Preferences.GetInt(PrefsKey) > 0;
        Refresh();
    }
}

public sealed class CheatShowSaves : CheatsButton
{
    public override void Function() => ShowInstead<SavesWindow>();
}

public sealed class CheatShowLogs : CheatsButton
{
    public override void Function() => ShowInstead<LogsWindow>();
}

/// <summary>Where the game's content comes from. Only runs with <c>--debug</c> can change it.</summary>
public abstract class CheatContentSwitch(string name, TransEditorBool choice) : CheatsSwitch
{
    protected override string Name => name;

    protected override bool IsOn
    {
        get => choice;
        set => choice.Value = value;
    }

    protected override void OnStart() => Owner.Active = SysConsts.IsDebug;
}

public sealed class CheatInternetOff() : CheatContentSwitch("No internet", AssetsDebugger.IsInternetOff);

public sealed class CheatLocalAssets() : CheatContentSwitch("Own content only", AssetsDebugger.UseLocalAssets);

public sealed class CheatSourceLocations() : CheatContentSwitch("Own places first", AssetsDebugger.UseSourceLocations);

/// <summary>Ways to fail, to see whether reports of them arrive.</summary>
public sealed class CheatThrowNativeException : CheatsButton
{
    public override void Function() => ShowInstead<CrashWindow>();
}

/// <summary>Deletes all that the game has kept here, and ends it: the next start is that of a new player.</summary>
public sealed class CheatsReset : CheatsButton
{
    private bool _isMeant;

    /// <summary>Only the second click deletes the player's save and all else.</summary>
    public override void Function()
    {
        if (!_isMeant)
        {
            (_isMeant, Label) = (true, "Delete all?");
            return;
        }
        try
        {
            SaveLoop.StopAndExit();
            foreach (string file in Directory.GetFiles(Storage.DataFolder))
                FileFacade.DeleteSafe(file);
            foreach (string folder in Directory.GetDirectories(Storage.DataFolder))
                FileFacade.DeleteDirectoryRecursiveSafe(folder);
            GameState.Instance.ResetGame();
        }
        catch (Exception problem)
        {
            Log.Error("Failed to reset game:", problem.Message);
        }
    }

    protected override void Refresh() => (_isMeant, Label) = (false, "Reset game");
}
