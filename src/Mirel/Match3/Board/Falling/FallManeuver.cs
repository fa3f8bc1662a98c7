namespace Match3.ECS;

/// <summary>Ways to leave a cell downwards, as gravity sees it.</summary>
[Flags]
public enum FallManeuver : byte
{
    None = 0,

    /// <summary>One cell along gravity.</summary>
    Direct = 1,

    /// <summary>To the diagonal that lies clockwise of gravity.</summary>
    ClockWise = 2,

    /// <summary>To the other diagonal.</summary>
    CCW = 4,

    Teleport = 8,
}
