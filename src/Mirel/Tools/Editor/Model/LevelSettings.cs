using Match3;

namespace LevelEditor;

/// <summary>What a level can ask for.</summary>
public enum Target
{
    NONE = 0,
    GEM = 1,
    BOOK = 2,
    MASK = 3,
    COIN = 4,
    LOTUS = 5,
    BOX = 6,
    ICE = 7,
    CHAIN = 8,
    VESSEL = 9,
    BARREL = 10,
    SPIRIT = 11,
    SLUDGE = 12,
    CAULDRON = 13,
    MIST = 14,
    GOLEM = 15,
    GATE = 16,
    BOOSTER = 17,
    RAINBOW = 18,
    ROCKET = 19,
    BOMB = 20,
    FROG = 21,
    RAINBOW_BOOSTER = 22,
    RAINBOW_RAINBOW = 23,
    RAINBOW_ROCKET = 24,
    RAINBOW_BOMB = 25,
    RAINBOW_FROG = 26,
    ROCKET_ROCKET = 27,
    ROCKET_BOMB = 28,
    ROCKET_FROG = 29,
    BOMB_BOMB = 30,
    BOMB_FROG = 31,
    FROG_FROG = 32,
}

public enum StartBoosterType
{
    Frogs = 0,
    BombAndRow = 1,
    Rainbow = 2,
}

public sealed class LevelTarget
{
    public Target Target { get; set; }

    /// <summary>Of gems, 1 to 6; else 0.</summary>
    public int ColorId { get; set; }

    public int Count { get; set; }
}

public sealed class GemSpawnSettings
{
    public bool IsActive { get; set; } = true;

    public int Weight { get; set; } = 10;
}

/// <summary>All about the edited level that is not on its board. Files have the members in this order.</summary>
public sealed class LevelSettings
{
    private const int Hats = 4;
    private const int HatDrops = 21;
    private const int Gates = 6;
    private const int UsualLocks = 6;
    private const int UsualKeysWeight = 8;
    private const string GemTitle = "GEM_";

    public event Action<LevelSettings>? OnLoaded;

    public string LevelName { get; set; } = "NoName";

    /// <summary>Empty columns and rows that the level gets: before its cells when positive, behind them when negative.</summary>
    public IntVector2 Shift { get; set; }

    public int MovesCount { get; set; } = 100;

    public LevelTarget Target1 { get; set; } = new();

    public LevelTarget Target2 { get; set; } = new();

    public Dictionary<GemColor, GemSpawnSettings> GemsSpawnSettings { get; set; } = Enum.GetValues<GemColor>().ToDictionary(static color => color, static _ => new GemSpawnSettings());

    /// <summary>By hat, then by drop: the weight of drop k stands at k − 1.</summary>
    public Dictionary<int, int[]> HatSpawnSettings { get; set; } = Enumerable.Range(0, Hats).ToDictionary(static hat => hat, static _ => new int[HatDrops]);

    public int CoinsSpawnLives { get; set; }

    public int CoinsWeight { get; set; }

    public int CoinsMoreThenTarget { get; set; }

    public int MaxBooksOnBoard { get; set; }

    /// <summary>By <see cref="StartBoosterType"/>.</summary>
    public bool[] BoostersPriority { get; set; } = new bool[3];

    /// <summary>By colour, from 0.</summary>
    public int[] LanternLives { get; set; } = new int[6];

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<string> Tags { get; set; } = [];

    /// <summary>How many keys a gate takes, by its number, from 0.</summary>
    public int[] GatesLocks { get; set; } = [.. Enumerable.Repeat(UsualLocks, Gates)];

    /// <summary>How often keys of a colour come, by colour, from 0.</summary>
    public int[] GateKeysWeight { get; set; } = [.. Enumerable.Repeat(UsualKeysWeight, Enum.GetValues<GemColor>().Length)];

    public void LoadOtherSettings(LevelSettings other)
    {
        (LevelName, Shift, MovesCount, Target1, Target2) = (other.LevelName, other.Shift, other.MovesCount, other.Target1, other.Target2);
        (CoinsWeight, CoinsSpawnLives, CoinsMoreThenTarget, MaxBooksOnBoard) = (other.CoinsWeight, other.CoinsSpawnLives, other.CoinsMoreThenTarget, other.MaxBooksOnBoard);
        (GemsSpawnSettings, HatSpawnSettings) = (other.GemsSpawnSettings, other.HatSpawnSettings);
        (BoostersPriority, LanternLives, Tags) = (other.BoostersPriority, other.LanternLives, other.Tags);
        (GatesLocks, GateKeysWeight) = (other.GatesLocks, other.GateKeysWeight);
        OnLoaded?.Invoke(this);
    }

    /// <summary>"GEM_Fire" for gems, else the target's name.</summary>
    public static string GetTitle(LevelTarget target) => target.Target == Target.GEM ? $"{GemTitle}{(GemColor)target.ColorId}" : $"{target.Target}";

    /// <exception cref="ArgumentException">There is no such target.</exception>
    public static (Target Target, int ColorId) GetTargetTypeFromString(string title) => title.StartsWith("GEM", StringComparison.Ordinal)
        ? (Target.GEM, (int)Enum.Parse<GemColor>(title.Length > GemTitle.Length ? title[GemTitle.Length..] : ""))
        : (Enum.Parse<Target>(title), 0);
}
