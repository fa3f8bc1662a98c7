using Match3.ECS;

namespace Match3.Infrastructure;

/// <summary>Makes records of the running game, and keeps them in files.</summary>
public static class GameRecordHandler
{
    public const string DEFAULT_DEBUG_LEVEL_NAME = "debug";
    public const string DEFAULT_RECORD_NAME = "test_record";

    private static readonly JsonSerializerSettings FileSettings = new()
    {
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        NullValueHandling = NullValueHandling.Ignore,
        DefaultValueHandling = DefaultValueHandling.Ignore,
    };

    /// <summary>The record that the next level start plays again; empty for a normal game.</summary>
    public static string CurrentRecordName { get; set; } = "";

    public static string RecordsPath => Path.Combine(Storage.DataFolder, "m3replays");

    /// <param name="name">Without extension.</param>
    public static void SaveRecordToFile(GameRecordData record, string name)
    {
        Directory.CreateDirectory(RecordsPath);
        File.WriteAllText(FileOf(name), JsonConvert.SerializeObject(record, FileSettings));
    }

    /// <summary>Null when there is no such record.</summary>
    public static GameRecordData? LoadGame(string name) =>
        name.Length > 0 && File.Exists(FileOf(name)) ? JsonConvert.DeserializeObject<GameRecordData>(File.ReadAllText(FileOf(name))) : null;

    /// <summary>The game so far.</summary>
    public static GameRecordData GetCurrentData()
    {
        var recording = Contexts.sharedInstance.recording;
        var start = recording.GetGroup(RecordingMatcher.AllOf(RecordingMatcher.RecordGameplayStarted).NoneOf(RecordingMatcher.RecordReplay)).GetEntities();
        return new GameRecordData
        {
            LevelName = Mirel.Travel.ObjectScene.CurrentM3Level?.Name ?? "",
            Seed = recording.recordState.RandomSeed,
            TickRate = Configuration.Settings.TickRate,
            GameStartedTick = start.FirstOrDefault()?.recordTick.Value ?? 0,
            startBoosters = recording.recordState.startBoosters,
            Swaps = Steps(RecordingMatcher.RecordSwap, static step => $"{Cell(step)}-{Write(step.recordSwap.To)}"),
            Deselects = Steps(RecordingMatcher.RecordDeselect, Cell),
            Wands = Steps(RecordingMatcher.RecordWand, Cell),
            DevTools = Steps(RecordingMatcher.RecordDevTool, static step => $"{step.recordDevTool.action}:{Cell(step)}"),
            Boosters = StepsOrNull(RecordingMatcher.RecordBooster, static step => $"{step.recordBooster.Type}{(step.recordBooster.AllowBoosterSpawnPoints ? "+" : "")}"),
            Moves = StepsOrNull(RecordingMatcher.RecordMoves, static step => $"{step.recordMoves.Count}"),
        };

        List<string>? StepsOrNull(Matcher<RecordingEntity> kind, Func<RecordingEntity, string> write) =>
            Steps(kind, write) is { Count: > 0 } steps ? steps : null;

        List<string> Steps(Matcher<RecordingEntity> kind, Func<RecordingEntity, string> write) =>
        [
            .. recording.GetGroup(RecordingMatcher.AllOf(kind).NoneOf(RecordingMatcher.RecordReplay)).GetEntities()
                .OrderBy(static step => step.recordTick.Value)
                .Select(step => $"{step.recordTick.Value}:{write(step)}"),
        ];
    }

    /// <summary>The game so far with its level and build, as JSON; empty when there is none.</summary>
    public static string GetSerializedDataForTrack()
    {
        try
        {
            var record = GetCurrentData();
            record.LevelConfig = Mirel.Travel.ObjectScene.CurrentM3Level?.TiledConfig;
            record.Environment = GameRecordData.RecordEnvironment.Current();
            return JsonConvert.SerializeObject(record);
        }
        catch (Exception)
        {
            // It goes with the report of another fault, which is more important.
            return "";
        }
    }

    private static string Cell(RecordingEntity step) => Write(step.position.Value);

    private static string Write(IntVector2 cell) => $"{cell.x},{cell.y}";

    /// <summary>Names never lead out of the folder.</summary>
    private static string FileOf(string name) => Path.Combine(RecordsPath, Path.GetFileName(name) + ".json");
}
