namespace Match3.Infrastructure;

/// <summary>The levels of a questline in their order. How far the player is stands in the save.</summary>
public sealed class Match3LevelSequence
{
    private readonly string _questLineShortName;
    private readonly TokenLevelOrder[] _levels;
    private readonly int _lastLevelId;

    public Match3LevelSequence(string questLineShortName)
    {
        _questLineShortName = questLineShortName;
        _levels = ConfigLevelsOrder.Instance.QuestLines.GetValueOrDefault(questLineShortName) ?? [];
        int marked = Array.FindIndex(_levels, static level => level.LastShown);
        _lastLevelId = marked >= 0 ? marked : _levels.Length - 1;
    }

    /// <summary>Null when all have been won.</summary>
    public TokenLevelOrder? CurrentLevel => GetActualId() is var index && index <= _lastLevelId ? _levels[index] : null;

    /// <summary>From 1.</summary>
    public int CurrentLevelId => GetActualId() + 1;

    public int GetActualId() => SaveFacade.Match3.GetLevelCounter(_questLineShortName);

    /// <summary>Others come before it.</summary>
    public bool IsAhead(string level) => Array.FindIndex(_levels, known => known.LevelName == level) > GetActualId();

    /// <summary>An old level that is won again moves nobody on.</summary>
    public void OnMatch3LevelCompleted(string? level)
    {
        if (CurrentLevel is { } current && current.LevelName == level)
            SaveFacade.Match3.IncrementLevelCounter(_questLineShortName);
    }

    /// <summary>Passes the current level as if it had been won.</summary>
    public void Skip() => OnMatch3LevelCompleted(CurrentLevel?.LevelName);
}
