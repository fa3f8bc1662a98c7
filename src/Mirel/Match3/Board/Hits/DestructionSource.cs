namespace Match3.ECS.Components.Items;

/// <summary>What destroyed an item.</summary>
public enum DestructionSource
{
    Undefined = 0,
    Match = 1,
    RocketRow = 2,
    RocketColumn = 3,
    Bomb = 4,
    Rainbow = 5,
    Frog = 6,
    Tool = 7,
}
