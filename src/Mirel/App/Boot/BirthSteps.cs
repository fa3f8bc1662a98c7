using Kernova.Analytics;
using Kernova.Connection;
using KontagentCustomEvents;
using Mirel.Debuggers;
using UI.Setup.Error;

namespace Mirel.App;

public sealed class LoadOrCreateLocalSaveCommand() : AbstractPhaseCommand(M3PhaseName.LOAD_SAVE)
{
    protected override void ExecInternal()
    {
        try
        {
            Success = SaveFacade.Instance.LoadSave();
        }
        catch (IOException e)
        {
            // To go on would be to lose it.
            LogError(e.Message);
            InterfaceController.Instance.ShowWindow(SaveNotOpened.Create(RetryOnce()));
            return;
        }
        if (Success)
            SaveFacade.Instance.LoadEntries();
        else
            Create();
        string path = SaveFacade.Instance.GetPaths.MainPath;
        if (!Success && File.Exists(path))
            InterfaceController.Instance.ShowWindow(SaveDamaged.Create(path, GoOn));
        else
            GoOn();
    }

    private void GoOn()
    {
        if (SaveFacade.UserInfo.TestUser)
            BugTrack.AddGameMeta("TestUser", "True");
        BugTrack.Instance.SetUserName(SaveFacade.UserInfo.UserName ?? "");
        Log.RequiredInfo("Current version =", NativeHelper.GetCurrentVersion(), "Current revision =", NativeHelper.GetCurrentRevision(),
            "\nPerson id =", SaveFacade.UserInfo.PersonId,
            "\nMcpuInfo:", McpuInfo.GetForLog());
        NotifyComplete();
    }

    private static void Create()
    {
        SaveFacade.Instance.CreateEmptySave();
        var player = SaveFacade.UserInfo;
        player.Revision = GameConsts.CURRENT_SAVE_REVISION;
        player.AppVersion = NativeHelper.GetCurrentVersion();
        player.IsOfflineGameBirth = !ConnectionFacade.IsConnected;
        SaveFacade.MiscInfo.NeedShowIntroComix = true;
    }
}

/// <summary>Whoever has no id yet gets one, for good.</summary>
public sealed class IdentifyCommand() : AbstractPhaseCommand(M3PhaseName.IDENTIFY_USER)
{
    private const string Game = "mr3";

    protected override void ExecInternal()
    {
        if (!SaveFacade.UserInfo.PersonId.IsFilled())
            SaveFacade.UserInfo.PersonId = Guid.NewGuid().ToString("N") + Game;
        NotifySuccess();
    }
}

/// <summary>Loads the texts, those of an installed update included, in the language that the player has chosen, or else that of the system.</summary>
public sealed class InitLocalizationsCommand() : AbstractPhaseCommand(M3PhaseName.LOAD_LOCALIZATIONS)
{
    protected override void ExecInternal()
    {
        Localization.Instance.Init(LocaleSysConsts.Languages, LocaleSysConsts.EN_LANG);
        Localization.LogMissingKeys(!GameplayDebugger.LogMissingLocaleOff);
        Localization.Instance.SetLanguage(SaveFacade.MiscInfo.Settings?.Localization);
        RunThen(new LoadLocalizationCommand(LocalizationType.BuildIn | LocalizationType.Update, inMainThread: false), _ => NotifySuccess());
    }
}

/// <summary>From here on reports are kept until a server has them. Without a server there are none.</summary>
public sealed class PreInitAnalyticCommand(AnalyticsSettings settings) : AbstractPhaseCommand(M3PhaseName.PREINIT_ANALYTIC)
{
    protected override void ExecInternal()
    {
        AnalyticFacade.SkipAnalytics = !settings.HasAddress;
        if (settings.HasAddress)
        {
            // It ends before whoever keeps the reports does: its last one is among them.
            PerformanceTrackingManager.GetInstance();
            AnalyticFacade.Init(
                BuildSettings.GetApiKey(SaveFacade.UserInfo.TestUser),
                SaveFacade.UserInfo.PersonId ?? NativeHelper.GetDeviceId(),
                locationNameMethod: null);
        }
        NotifySuccess();
    }
}
