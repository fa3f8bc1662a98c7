using GameCommands.KontagentCustomEvents;

namespace Match3.Infrastructure;

/// <summary>
/// One run of a level, from the request until the player leaves it. A lost attempt can be followed by another one in the
/// same run. What a run earns and costs is in <c>M3Level.Result.cs</c>.
/// </summary>
public sealed partial class M3Level
{
    private readonly TrackParams? _trackData;
    private readonly Action<M3Level>? _match3GameEnded;
    private bool _needSkipDescription;
    private State _state;

    /// <param name="title">What the player reads; mostly the level's number.</param>
    /// <param name="trackData">Who has asked for it.</param>
    /// <param name="match3GameEnded">Comes once, when the player is back.</param>
    public M3Level(string name, string title, TrackParams? trackData = null, Action<M3Level>? match3GameEnded = null)
    {
        (Name, Title, _trackData, _match3GameEnded) = (name, title, trackData, match3GameEnded);
        try
        {
            Config = LevelsCache.Get(name);
        }
        catch (InvalidDataException e)
        {
            Log.Error($"Level {name} can't be played: {e.Message}");
        }
        // Last, since a saved copy that can't be played has made way for the level's file by now.
        TiledConfig = LevelsCache.LoadTiledConfig(name);
        BugTrack.AddGameMeta("Last M3", name);
    }

    /// <summary>A level that lies in no file of the game.</summary>
    /// <exception cref="InvalidDataException">It can't be played.</exception>
    public M3Level(string name, JConfigTiledLevel tiledConfig) => (Name, Title, TiledConfig, Config) = (name, name, tiledConfig, new LevelConfig(tiledConfig));

    private enum State
    {
        None = 0,
        Win = 1,
        Lose = 2,
    }

    public string Name { get; }

    public string Title { get; }

    /// <summary>"Level 5".</summary>
    public string FullTitle => Localization.String("level_#").Replace("#", Title, StringComparison.Ordinal);

    /// <summary>As the order of levels has it.</summary>
    public bool IsHard => ConfigLevelsOrder.Instance.QuestLines.Values.Any(line => line.Any(level => level.IsHardLevel && level.LevelName == Name));

    /// <summary>The level's file; null when there is none.</summary>
    public JConfigTiledLevel? TiledConfig { get; }

    /// <summary>Null when the level can't be played.</summary>
    public LevelConfig? Config { get; }

    /// <summary>Chosen for the current attempt.</summary>
    public BOOSTER_TYPE[] StartBoosters { get; private set; } = [];

    /// <summary>Of every attempt; -1 for another one each time.</summary>
    public int Seed { get; set; } = -1;

    /// <summary>Comes when the run begins for good.</summary>
    public Action? Starting { get; init; }

    /// <summary>Comes when the run never begins.</summary>
    public Action? Dropped { get; init; }

    /// <summary>Of the current attempt; null before the first one.</summary>
    public Match3LevelStats? stats { get; private set; }

    /// <summary>In the current attempt.</summary>
    public bool IsFirstMoveMade { get; set; }

    public bool IsWin => _state == State.Win;

    public bool IsLost => _state == State.Lose;

    private static bool IsInLevel => ObjectScene.CurrentSceneType == TypeScene.m3;

    public M3Level SetShouldSkipLevelDescription(bool shouldSkip)
    {
        _needSkipDescription = shouldSkip;
        return this;
    }

    public void StartM3Level()
    {
        // The object of an earlier run has no part in this one.
        LevelNeighbours.Stages.SetActiveTarget(null);
        Starting?.Invoke();
        SaveFacade.Match3.AddStartedLevel(Name);
        SaveFacade.Match3.Write();
        LevelNeighbours.Boosters.UpdateUnlock(isDebug: Name == GameRecordHandler.DEFAULT_DEBUG_LEVEL_NAME);
        if (_needSkipDescription)
            StartM3Game(null);
        else
            ShowStartMatch3Window([]);
    }

    /// <summary>A scene of the place is told to its end first: nothing is saved before that, not even a won level.</summary>
    /// <param name="goOn">Comes after it, unless it has led to another place.</param>
    /// <returns>False when there is none.</returns>
    public bool LetsStoryGoFirst(Action goOn)
    {
        if (IsInLevel)
            return false;
        // A repair may have ended behind the window before the level, and a quest with it.
        ObjectScene.LetStoryGoFirst();
        if (!ObjectScene.IsTellingStory)
            return false;
        string? place = ObjectScene.GetCurrentLocationName();
        ObjectScene.WhenFree(() => (ObjectScene.GetCurrentLocationName() == place ? goOn : Dropped)?.Invoke());
        return true;
    }

    /// <summary>Begins an attempt.</summary>
    public void StartM3Game(BOOSTER_TYPE[]? boosters)
    {
        if (LetsStoryGoFirst(() => StartM3Game(boosters)))
            return;
        bool isAgain = ObjectScene.CurrentM3Level is not null && IsLost;
        _state = State.None;
        stats = new Match3LevelStats();
        StartBoosters = boosters ?? [];
        CollectedCoins = 0;
        if (isAgain)
        {
            ObjectScene.RestartMatch3();
            AudioManager.Instance.PlayM3Music();
        }
        else
        {
            ObjectScene.OpenMatch3Scene(this);
            AudioManager.Instance.StopCurrentAndPlayM3Music();
        }
        new TrackMatch3StartCommand(Name, _trackData).Execute();
    }

    /// <summary>The player leaves before the first move, which costs nothing.</summary>
    public void Terminate()
    {
        Track(LevelEndType.Cancel);
        CloseMatch3Game();
    }

    public void RestartLevelFromDebug()
    {
        _state = State.Lose;
        ObjectScene.RestartMatch3();
    }

    /// <summary>Tells whoever has asked for the level.</summary>
    public void Finish()
    {
        // The next level is played, not replayed.
        GameRecordHandler.CurrentRecordName = "";
        _match3GameEnded?.Invoke(this);
    }

    private void ShowStartMatch3Window(BOOSTER_TYPE[] chosen)
    {
        LocationNeighbours.Bubbles.ClearAllTalks();
        bool isAfterLoss = ObjectScene.CurrentM3Level is { IsWin: false } && !AbilitiesManager.Instance.IsEndlessLives;
        LevelNeighbours.Windows.ShowStart(this, chosen, isAfterLoss, boosters =>
        {
            if (boosters is null)
                CloseMatch3Game();
            else
                StartM3Game(boosters);
        });
    }

    private void StartNextLevelOrClose()
    {
        if (IsInLevel && ObjectScene.CurrentM3Level is not null && LevelNeighbours.Stages.CurrentTaskHasUncompletedStages)
            ObjectScene.StartNextMatch3();
        else
            CloseMatch3Game();
    }

    private void CloseMatch3Game()
    {
        if (IsInLevel)
            ObjectScene.CloseMatch3Scene();
        else
            Finish();
        AudioManager.Instance.PlayMusicAfterM3();
    }
}
