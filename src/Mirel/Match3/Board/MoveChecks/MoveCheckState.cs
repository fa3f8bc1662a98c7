namespace Match3.ECS;

/// <summary>How far the search for a possible move has come.</summary>
public enum MoveCheckState
{
    WaitForBoardCalm = 0,
    Checking = 1,
    Found = 2,
    NeedShuffle = 3,
    Disabled = 4,
    DeadEnd = 5,
}
