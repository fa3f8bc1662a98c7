namespace Match3.Infrastructure;

public enum LevelEndType
{
    Unknown = 0,
    Win = 1,
    Lose = 2,
    Cancel = 3,
}

/// <summary>What is reported of one attempt at a level.</summary>
public sealed class Match3LevelStats
{
    public LevelEndType endType;
    public int madeMoves;

    /// <summary>When the targets were reached.</summary>
    public int movesLeft;

    /// <summary>In seconds.</summary>
    public float time;

    /// <summary>How often the board had to be shuffled.</summary>
    public int noMoves;

    public int tools_magic_wand;

    /// <summary>How often more moves were bought.</summary>
    public int tools_plus_five;

    public bool booster_bomb_rocket;
    public bool booster_2frogs;
    public bool booster_rainbow;

    /// <summary>The part of the first target that a lost attempt has reached; nothing when there is none. So with the second.</summary>
    public float? target_1;

    /// <inheritdoc cref="target_1"/>
    public float? target_2;
}
