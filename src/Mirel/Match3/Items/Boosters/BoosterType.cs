namespace Match3.ECS;

/// <summary>The boosters that can stand on the board.</summary>
public enum BoosterType
{
    Undefined = 0,
    Bomb = 1,
    Frog = 2,
    RocketRow = 3,
    RocketColumn = 4,
    Rainbow = 5,
}
