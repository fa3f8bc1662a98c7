namespace Match3.ECS.Components.Reactions;

/// <summary>How a booster, or a pair of them, goes off.</summary>
public enum BurstType
{
    Unknown = 0,
    Bomb = 1,
    DoubleBomb = 2,
    DoubleRainbow = 3,
    RocketRow = 4,
    RocketColumn = 5,
    DoubleRocket = 6,
    DoubleRocketEnforced = 7,
}
