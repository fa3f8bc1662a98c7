namespace Match3.ECS.Systems;

/// <summary>Draws the walls between cells.</summary>
public sealed class WallsViewSystem(Contexts contexts, M3ViewPrefabs viewPrefabs) : IInitializeSystem, ITearDownSystem
{
    private readonly BoardContext _board = contexts.board;
    private readonly SceneObject _boardTransform = ViewFacade.Board;

    public void Initialize()
    {
        foreach (var wall in _board.GetGroup(BoardMatcher.Wall))
        {
            var template = wall.isHorizontal ? viewPrefabs.WallHorizontal : viewPrefabs.WallVertical;
            if (template?.Copy(_boardTransform) is not { } view)
                continue;
            view.LocalPosition = ViewFacade.PositionToBoard(wall.position.Value);
            wall.AddView(view);
        }
    }

    public void TearDown()
    {
        foreach (var wall in _board.GetGroup(BoardMatcher.AllOf(BoardMatcher.Wall, BoardMatcher.View)))
            wall.RemoveView();
    }
}
