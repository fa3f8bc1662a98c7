using System.Globalization;
using Kernova.Analytics;

namespace KontagentCustomEvents;

public enum GameModeType
{
    None = 0,
    Match3 = 1,
    Location = 2,
}

/// <summary>How far somebody gets while the game loads or a level begins.</summary>
public sealed class TrackLoadingTempCommand : AbstractTempTrackCommand
{
    private readonly string _eventName;
    private readonly string? _subtype2;
    private readonly string? _subtype3;
    private readonly Dictionary<string, object>? _additionalData;

    private TrackLoadingTempCommand(string eventName, string? subtype2, string? subtype3, Dictionary<string, object>? additionalData) =>
        (_eventName, _subtype2, _subtype3, _additionalData) = (eventName, subtype2, subtype3, additionalData);

    public static void Send(string eventName, string? subtype2, string? subtype3 = null, Dictionary<string, object>? additionalData = null) =>
        new TrackLoadingTempCommand(eventName, subtype2, subtype3, additionalData).Execute();

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (_eventName, "loading_temp", _subtype2, _subtype3);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["time"] = (float)Time.RealNow;
        foreach (var (key, value) in _additionalData ?? [])
            data[key] = value;
    }
}

/// <summary>How smoothly the game has run in one place or level. Frame rates are those of a share of the frames that were slower.</summary>
public sealed class TrackFPSCommand(GameModeType modeType, string levelName, FrameRates rates) : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("fps", "fps", $"{modeType}", levelName, rates.Average);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        foreach (int percent in (ReadOnlySpan<int>)[5, 10, 25, 50, 75])
            data[$"{percent}_quantile"] = rates.GetQuantile(percent);
        (data["breakdowns"], data["time"]) = (rates.Breakdowns, (int)rates.Seconds);
    }
}

public sealed class TrackLowMemoryCommand : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("warning", "memory");
}

/// <summary>The last run of the game has just ended.</summary>
public sealed class TrackCrashCommand : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("warning", "crash");
}

public sealed class TrackDisconnectCommand(int timeStamp, TrackDisconnectCommand.DisconnectType type) : AbstractTempTrackCommand
{
    public enum DisconnectType
    {
        loading = 0,
        in_game = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("no_internet", $"{type}");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["ctime"] = timeStamp;
}

/// <summary>How large the save has become.</summary>
public sealed class TrackSaveInfoCommand : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.eventValue) = ("saveentry", "sizeinfo", SaveFacade.Instance.GetInfoSave.Count);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        var save = SaveFacade.Instance.GetInfoSave;
        (data["max_entry_size"], data["total_size"]) = (save.MaxEntrySize, save.TotalSize);
    }
}

/// <param name="subtype2">What has failed.</param>
/// <param name="error">Anything; it may come from outside.</param>
public sealed class TrackInGameErrorCommand(string subtype2, string name, string? error = null) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = (name, "in_game_error", subtype2);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (error is not null)
            data["error"] = Uri.EscapeDataString(error);
    }
}

/// <summary>A save from the cloud may have brought another player.</summary>
public sealed class TrackCloudSaveUpdateCommand(TrackCloudSaveUpdateCommand.Result result, string? oldUserId, string? newUserId) : AbstractTempTrackCommand
{
    public enum Result
    {
        Updated = 0,
        Failed = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ($"{result}", "cloud_save");

    protected override void BaseFillData(AnalyticsGameDataVO data) => (data["new_id"], data["old_id"]) = (newUserId ?? "", oldUserId ?? "");
}

/// <summary>A place is fetched before the player goes there.</summary>
public sealed class TrackClusterPreloadingCommand : AbstractTempTrackCommand
{
    private readonly string _bundleName;
    private readonly ActionStage _stage;
    private readonly float _elapsedTime;

    private TrackClusterPreloadingCommand(string bundleName, ActionStage stage, float elapsedTime = 0) =>
        (_bundleName, _stage, _elapsedTime) = (bundleName, stage, elapsedTime);

    public enum ActionStage
    {
        start = 0,
        finish = 1,
    }

    public static void SendStarted(string bundleName) => new TrackClusterPreloadingCommand(bundleName, ActionStage.start).Execute();

    public static void SendFinished(string bundleName, float elapsedTime) => new TrackClusterPreloadingCommand(bundleName, ActionStage.finish, elapsedTime).Execute();

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{_stage}", "preloading", "cluster_load", _bundleName);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (_stage == ActionStage.finish)
            data["time"] = _elapsedTime.ToString(CultureInfo.InvariantCulture);
    }
}
