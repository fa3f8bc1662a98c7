using GameCommands.KontagentCustomEvents;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>Starts a level or a recorded game by its name, and passes levels of the order.</summary>
public sealed class SectionMatch3CheatsEnterLevel : WindowSection<Match3CheatsEnterLevel>
{
    private const string KEY_LAST_STARTED_DEV_M3_LEVEL = "cheats.m3.lastStartedDevM3Level";
    private const string KEY_LAST_STARTED_DEV_M3_REPLAY = "cheats.m3.lastStartedDevM3Replay";

    [Authored] private TextField _levelField;
    [Authored] private TextField _recordField;
    [Authored] private TextField _skipField;
    [Authored] private Text _currentLevel;

    public override void InitWith(Match3CheatsEnterLevel? setup)
    {
        base.InitWith(setup);
        _levelField.Value = Preferences.GetText(KEY_LAST_STARTED_DEV_M3_LEVEL, GameRecordHandler.DEFAULT_DEBUG_LEVEL_NAME);
        _recordField.Value = Preferences.GetText(KEY_LAST_STARTED_DEV_M3_REPLAY, GameRecordHandler.DEFAULT_RECORD_NAME);
        ShowCurrentLevel();
    }

    public void OnLevelAccept()
    {
        string name = _levelField.Value;
        if (name.Length == 0)
            return;
        Preferences.Set(KEY_LAST_STARTED_DEV_M3_LEVEL, name);
        StartLevel(name, record: "");
    }

    public void OnRecordAccept()
    {
        string name = _recordField.Value;
        if (name.Length == 0)
            return;
        Preferences.Set(KEY_LAST_STARTED_DEV_M3_REPLAY, name);
        if (GameRecordHandler.LoadGame(name) is not { } record)
        {
            Log.Error("No record with such name: " + name);
            return;
        }
        StartLevel(record.LevelName, name);
    }

    public void SkipLevels()
    {
        int target = int.TryParse(_skipField.Value, out int number) ? number : 0;
        while (M3LevelController.CurrentLevelId < target && M3LevelController.CurrentLevel is not null)
            M3LevelController.SkipCurrentLevelWithoutCompletion();
        ShowCurrentLevel();
    }

    private void ShowCurrentLevel() => _currentLevel.Value = $"{M3LevelController.CurrentLevelId}";

    private void StartLevel(string name, string record)
    {
        StartMatch3Command.Execute(new M3Level(name, name, new TrackParams(Match3LevelSource.CheatPanel))
        {
            Starting = () => GameRecordHandler.CurrentRecordName = record,
        });
        CloseWindowAnimated();
    }
}
