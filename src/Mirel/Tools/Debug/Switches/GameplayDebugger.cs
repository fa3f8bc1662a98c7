using Kernova.UI.Setup;

namespace Mirel.Debuggers;

/// <summary>What developers change about the course of the game.</summary>
public static class GameplayDebugger
{
    /// <summary>Editors don't tell of texts that are missing.</summary>
    public static readonly TransEditorBool LogMissingLocaleOff = new("mirel.debuggers.gameplay.log.missinglocale_off", false, true);

    /// <summary>The player is asked for consent wherever the game runs. Players are asked where they live.</summary>
    public static readonly TransEditorBool IsEuropeGdpr = new("mirel.debuggers.gameplay.europe_gdpr", false, true);

    /// <summary>Windows that come up by themselves are passed over.</summary>
    public static readonly TransEditorBool NeedBypassWindows = new("mirel.debuggers.gameplay.bypass_windows", false);

    /// <summary>The clock goes on where the save was written, however long ago that is.</summary>
    public static readonly TransEditorBool UseSavedTime = new("mirel.cheat.use_saved_time", false);

    private const string KEY_TIME_SHIFT = "mirel.cheat.time_sift";

    /// <summary>By how many seconds the clock of a tester is moved from the start on.</summary>
    public static int TimeShift { get => Preferences.GetInt(KEY_TIME_SHIFT); set => Preferences.Set(KEY_TIME_SHIFT, value); }

    public static bool TryBypassWindow(AbstractSetup setup)
    {
        if (!SysConsts.IsDebug || !NeedBypassWindows || setup is not IPopupableSetup { IsPopup: true } popup)
            return false;
        popup.Bypass();
        return true;
    }

    /// <summary>When a save has been loaded. Ordinary players keep the true time.</summary>
    public static void RestoreTimeShift()
    {
        var player = SaveFacade.UserInfo;
        if (!player.TestUser)
            return;
        SynchronousDateTime.DebugTimeShift = UseSavedTime && player.Timestamp is > 0 and var saved
            ? saved - SynchronousDateTime.NetworkNow.ToUnixUtcTimeStamp()
            : TimeShift;
    }
}
