using GameCommands.KontagentCustomEvents;
using Mirel.Location.Config;

namespace Match3.Infrastructure;

/// <summary>Knows the player's next level, and starts levels for everybody who asks for one.</summary>
public sealed class M3LevelController : Singleton<M3LevelController>
{
    private const string MainLineShortname = "mainline";

    private Match3LevelSequence? _currentSequence;

    /// <summary>A level has ended and the player is back.</summary>
    public static event Action<M3Level>? OnLevelResult;

    /// <summary>Null when all have been won.</summary>
    public static TokenLevelOrder? CurrentLevel => Sequence.CurrentLevel;

    /// <summary>From 1.</summary>
    public static int CurrentLevelId => Sequence.CurrentLevelId;

    /// <summary>The level itself, or the player's next one as long as that comes before it.</summary>
    public static string GetNextOnWayTo(string level) => Sequence.IsAhead(level) && CurrentLevel is { } next ? next.LevelName : level;

    public static bool IsCurrentLevelHard => CurrentLevel is { IsHardLevel: true };

    /// <summary>That of the place where the player is.</summary>
    private static Match3LevelSequence Sequence => Instance._currentSequence ??= new(MainLineShortname);

    private static EventSignal LevelCompleted => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.Match3LevelCompleted));

    /// <summary>Once the save and the configs are there.</summary>
    public void Init()
    {
        // Levels out of their order are looked at as their files are now, and left before they are won.
        LevelsCache.Connect(
            new StoredLevels(static level => !LevelsInOrder.IsWanted && ConfigMatch3.Instance.NeedCacheLevel(level)), SaveFacade.CachedM3Level);
        OnLevelResult = null;
        SceneEvent.StartLoad.AddListener(SetCurrentSequence);
        LevelCompleted.RemoveListener(MoveOn);
        LevelCompleted.AddListener(MoveOn);
        if (ObjectScene.IsLocationActive())
            SetCurrentSequence(ObjectScene.GetCurrentLocationName());
    }

    /// <summary>The player wants to play.</summary>
    /// <param name="onEnd">Not called when no level is played after all.</param>
    public static void StartCurrentM3Level(Action<M3Level>? onEnd = null)
    {
        // One that is due would begin behind the window, and go on over the board.
        ObjectScene.LetStoryGoFirst();
        if (ObjectScene.IsTellingStory)
            return;
        if (CurrentLevelId == 1)
            new TrackMatch3StartClickCommand().Execute();
        if (CurrentLevel is not { } next)
        {
            ShowLevelEndedAlert();
            return;
        }
        StartMatch3Command.Execute(next.LevelName, $"{CurrentLevelId}", SourceOf(next), OnLevelResult + onEnd);
    }

    /// <summary>The last game ended between a won board and its window: the player gets the win now.</summary>
    /// <returns>False when there is none.</returns>
    public static bool SettleWin()
    {
        if (SaveFacade.Match3.UnsettledWin is not { } win)
            return false;
        SaveFacade.Match3.UnsettledWin = null;
        bool isNext = CurrentLevel?.LevelName == win.Level;
        var level = new M3Level(win.Level, isNext ? $"{CurrentLevelId}" : win.Level, new(Match3LevelSource.GlobalPlay, "play", win.Level), OnLevelResult)
        {
            CollectedCoins = win.CoinsCollected,
        };
        // An update may have taken it away.
        if (level.Config is null)
            return false;
        level.GoOnFrom(win.Rest).WinMatch3();
        return true;
    }

    /// <summary>Starts a level without asking for boosters.</summary>
    public static void StartLevelImmediately(string levelId, string levelName, TrackParams trackData) =>
        StartMatch3Command.Execute(new M3Level(levelId, levelName, trackData, OnLevelResult).SetShouldSkipLevelDescription(true));

    /// <summary>
    /// Plays the level of an object that stands in a state with a match-3 script. Until it is over, the save remembers the
    /// object with it, so that a game that was cut off can be settled later.
    /// </summary>
    /// <param name="onEnd">With null when no level was played.</param>
    public static void StartLevelFromScriptMachine(LocationObject obj, TokenStateScript script, Action<M3Level?> onEnd)
    {
        if (GetLevelPathForScript(script) is not { } name)
        {
            onEnd(null);
            ShowLevelEndedAlert();
            return;
        }
        var source = new TrackParams(Match3LevelSource.LocationObject, ObjectScene.GetCurrentLocationName(), obj.Name);
        string state = obj.StateName;
        var run = new M3Level(name, GetLevelTitleForScript(script), source, level =>
        {
            SaveFacade.Match3.CompleteSession(name);
            onEnd(level);
            OnResult(level);
        })
        {
            Starting = () =>
            {
                SaveFacade.Match3.StartNewSession(obj.Identifier, state, name, LevelNeighbours.Stages.GetStage(obj));
                LevelNeighbours.Stages.SetActiveTarget(obj);
            },
            Dropped = () => onEnd(null),
        };
        StartMatch3Command.Execute(run.SetShouldSkipLevelDescription(script.QuickStart));
    }

    public static string? GetLevelPathForScript(TokenStateScript script) => script.Level ?? CurrentLevel?.LevelName;

    public static string GetLevelTitleForScript(TokenStateScript script) =>
        script.Title.IsFilled() ? script.Title : script.Level.IsFilled() ? script.Level : $"{CurrentLevelId}";

    /// <summary>For developers.</summary>
    public static void SkipCurrentLevelWithoutCompletion() => Sequence.Skip();

    /// <summary>Tells the player that more levels will come.</summary>
    public static void ShowLevelEndedAlert()
    {
        if (ConfigLevelsOrder.Instance.EndLevelsMessageData is { } message)
            LevelNeighbours.Windows.ShowEnd(message);
    }

    public static void OnResult(M3Level level) => OnLevelResult?.Invoke(level);

    /// <param name="location">What is being loaded. A level changes nothing.</param>
    public void SetCurrentSequence(string location)
    {
        if (location == ObjectScene.MATCH3_LOCATION_NAME)
            return;
        string name = location.Replace(JConfigContentMap.LocationFolder, "");
        SetSequenceByMigration(JConfigContentMap.GetQuestlineForLocation(name)?.Replace(ObjectScene.QuestlineFolder, ""));
    }

    public void SetSequenceByMigration(string? lineShortName) =>
        _currentSequence = new(
            lineShortName.IsFilled() && ConfigLevelsOrder.Instance.QuestLines.ContainsKey(lineShortName) ? lineShortName : MainLineShortname);

    private static TrackParams SourceOf(TokenLevelOrder level) => new(Match3LevelSource.GlobalPlay, "play", level.LevelName);

    private static void MoveOn(string evt, string? level, string? location, int value) => Sequence.OnMatch3LevelCompleted(level);
}
