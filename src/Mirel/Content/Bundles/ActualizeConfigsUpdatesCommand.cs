/*
 * Compares the name of the installed configs update with the one the server gives and installs,
 * repairs or removes accordingly. Installing is left to the base class, which calls back for
 * names, address and removal; its success comes back through NotifyComplete, where the new name is
 * recorded and the texts are loaded. Removal is done here and completes without success.
 */
using Kernova.Analytics;
using Kernova.Bundles;
using Kernova.Utils.Files;

namespace Kernova.Configs;

/// <summary>
/// Installs the configs and texts that the server has for this version of the game, or removes them when it has none any
/// more. Succeeds only when something was installed.
/// </summary>
public sealed class ActualizeConfigsUpdatesCommand : AbstractLoadContentCommand
{
    private string _currentUpdateName = "";
    private string _serverUpdateName = "";
    private bool _needInfoToBugTrack;

    /// <summary>A change is reported and not only logged.</summary>
    public ActualizeConfigsUpdatesCommand NeedLogChangesToBugTrack()
    {
        _needInfoToBugTrack = true;
        return this;
    }

    public override void NotifyComplete()
    {
        // Runs once, before the base completes the command, so the new name and texts are set up
        // first. Endings without success skip it.
        if (!Complete && Success)
        {
            model.ActualizeConfigsUpdateName();
            new LoadLocalizationCommand(LocalizationType.Update, inMainThread: false).Execute();
        }
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        // The base does this too, but several paths below return without reaching it.
        RecoverContent();
        _currentUpdateName = model.GetCurrentConfigsUpdateName() ?? "";
        if (_currentUpdateName.Length > 0)
            BugTrack.AddGameMeta("Update", _currentUpdateName);
        if (!model.IsServerVersionLoaded)
        {
            NotifyComplete();
            return;
        }
        // Must be set before IsNeedUpdate, which gets it as the checksum name.
        _serverUpdateName = model.GetServerConfigsUpdateName() ?? "";
        // Equal names are not enough: if the folder is missing or its checksum differs, the same
        // update is installed again. When both names are empty, IsNeedUpdate is false and nothing
        // happens.
        if (_serverUpdateName == _currentUpdateName && !IsNeedUpdate())
        {
            NotifyComplete();
            return;
        }
        if (_serverUpdateName != _currentUpdateName)
            TellChange();
        if (_serverUpdateName.Length > 0)
        {
            base.ExecInternal();
            return;
        }
        // The server has no update any more. Since this path ends without success, the name and
        // the built-in texts are brought up to date here and not in NotifyComplete.
        RemoveOldUpdate();
        model.ActualizeConfigsUpdateName();
        new LoadLocalizationCommand(LocalizationType.BuildIn, inMainThread: false).Execute();
        NotifyComplete();
    }

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.LOAD_UPDATE_CONFIGS), time);

    protected override string GetChecksumName() => _serverUpdateName;

    protected override string GetExtractFolder() => ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER;

    protected override string GetArchivePackName() => _serverUpdateName;

    protected override string GetPackUrl() => model.RepositoryURL + GetArchivePackName() + FileSysConsts.ARCH_EXTENSION;

    protected override void RemoveOldUpdate()
    {
        FileFacade.DeleteDirectoryRecursiveSafe(ExtractionPath);
        // Without this, records and the opened pack of the deleted update would stay in use.
        ConfigManager.DropCache();
    }

    private void TellChange()
    {
        string change = $"Configs updates need change from '{_currentUpdateName}' to '{_serverUpdateName}'";
        if (_needInfoToBugTrack)
            BugTrack.NotifyInfo(BugData.Get(this).Add(change));
        else
            Log.Info(LogSegment.system, change);
        BugTrack.AddGameMeta("Update New", _serverUpdateName);
    }
}
