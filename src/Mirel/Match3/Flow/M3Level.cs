namespace Match3.Infrastructure;

/// <summary>One run of a level, from the request until the player leaves it.</summary>
/// <param name="tiledConfig">The level's file.</param>
public sealed class M3Level(string name, JConfigTiledLevel tiledConfig)
{
    /// <summary>The one that stands on screen.</summary>
    public static M3Level? Current { get; internal set; }

    public string Name { get; } = name;

    public JConfigTiledLevel TiledConfig { get; } = tiledConfig;

    /// <exception cref="InvalidDataException">The level can't be played.</exception>
    public LevelConfig Config { get; } = new(tiledConfig);

    /// <summary>Chosen for the current attempt.</summary>
    public BOOSTER_TYPE[] StartBoosters { get; set; } = [];
}
