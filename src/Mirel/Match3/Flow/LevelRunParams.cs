namespace Match3.ECS;

/// <summary>How one run of a level is to be played.</summary>
public sealed class LevelRunParams
{
    public string? LevelName { get; set; }

    /// <summary>-1 asks for a seed taken from the clock; once the run has begun this is the seed in use.</summary>
    public int RandomSeed { get; set; } = -1;

    public bool SkipBonusTime { get; set; }

    /// <summary>Coins go to the piggy bank during play.</summary>
    public bool CollectCoinsAtGametime { get; set; }

    public bool UseBoardFade { get; set; }

    public StartBoosters StartBoosters { get; set; } = new(null);

    /// <summary>Cells that must stay free of start boosters.</summary>
    public IReadOnlyCollection<IntVector2> StartBoostersExcludedPositions { get; set; } = [];

    public IPersistenceProvider PersistenceProvider { get; set; } = new MockPersistenceProvider();

    public RandomProviderSpy? RandomSpy { get; set; }

    /// <summary>The recorded game to play again.</summary>
    public GameRecordData? GameRecord { get; set; }
}
