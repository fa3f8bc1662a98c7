namespace Match3.Infrastructure;

/// <summary>One run of a level, from the request until the player leaves it.</summary>
public sealed class M3Level(string name, LevelConfig config)
{
    public string Name { get; } = name;

    public LevelConfig Config { get; } = config;

    /// <summary>Chosen for the current attempt.</summary>
    public BOOSTER_TYPE[] StartBoosters { get; set; } = [];
}
