namespace Match3.ECS;

/// <summary>What a cell means to one who looks for matches of a colour.</summary>
public enum CellContent : byte
{
    /// <summary>Nothing can be swapped here.</summary>
    Blocker = 0,
    Empty = 1,
    OtherColor = 2,
    TargetColor = 3,

    /// <summary>Of the colour, but it cannot be swapped.</summary>
    TargetColorPinned = 4,
}
