namespace Match3;

/// <summary>The six gems.</summary>
public enum ElementColor
{
    Water = 1,
    Nature = 2,
    Air = 3,
    Earth = 4,
    Fire = 5,
    Love = 6,
}
