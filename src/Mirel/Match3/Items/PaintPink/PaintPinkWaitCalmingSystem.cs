namespace Match3.ECS.Systems;

/// <summary>After each move the paint waits for the board to come to rest.</summary>
public sealed class PaintPinkWaitCalmingSystem(Contexts contexts) : WaitCalmingSystem(contexts, CalmWaiter.PaintPink, InputBlocker.PaintPink)
{
    private readonly Group<BoardEntity> _paintedCells = contexts.board.GetGroup(BoardMatcher.PaintPink);

    protected override bool IsNeeded => _paintedCells.Count > 0;
}
