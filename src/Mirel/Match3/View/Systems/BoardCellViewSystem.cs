using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Draws the board itself: a tile for each cell, the frame around them, and what belongs to single cells.</summary>
public sealed class BoardCellViewSystem(Contexts contexts, FallingModel falling, LevelConfig levelConfig, M3ViewPrefabs viewPrefabs)
    : IInitializeSystem, ITearDownSystem
{
    private const int Neighbors = 8;

    private readonly BoardContext _board = contexts.board;
    private readonly SceneObject _boardTransform = ViewFacade.Board;
    private readonly M3ViewPrefabs.BoardCellParts _parts = viewPrefabs.BoardCells;

    /// <summary>The cells around a cell as they follow each other when turning counter-clockwise on screen, in steps of 45 degrees.</summary>
    private enum Neighbor
    {
        Top = 0,
        TopRight = 1,
        Right = 2,
        BottomRight = 3,
        Bottom = 4,
        BottomLeft = 5,
        Left = 6,
        TopLeft = 7,
    }

    public void Initialize()
    {
        _boardTransform.LocalPosition = -0.5f * ViewFacade.PositionToBoard(_board.board.Width - 1, _board.board.Height - 1);
        _boardTransform.GetOrAdd<BoardSelectionView>().SelectionHighlightPrefab = viewPrefabs.SelectionHighlight;
        foreach (var cell in _board.GetGroup(BoardMatcher.Cell))
            CreateBoardCellView(cell);
    }

    public void TearDown()
    {
        foreach (var cell in _board.GetGroup(BoardMatcher.AllOf(BoardMatcher.Cell, BoardMatcher.View)))
            cell.RemoveView();
    }

    private void CreateBoardCellView(BoardEntity cellEntity)
    {
        var cell = cellEntity.position.Value;
        var gravity = falling.GravityIn(cell);
        if (Add(_parts.Cell, _boardTransform, ViewFacade.PositionToBoard(cell), 0) is not { } tile)
            return;
        tile.Name = $"Tile_{cell.x}_{cell.y}";
        cellEntity.AddView(tile);
        AddBorder(tile, cell);
        if (cellEntity.isPaintPink)
            Add(_parts.PaintPink, tile, new Vector3(0, 0, -0.01f), 0);
        if (cellEntity.isBookCollector)
            AddAtEdge(viewPrefabs.BookCollector, tile, gravity);
        if (cellEntity.hasPortalTo)
        {
            AddAtEdge(viewPrefabs.PortalIn, tile, gravity);
            var target = cellEntity.portalTo.TargetPosition;
            var targetGravity = falling.GravityIn(target);
            var place = ViewFacade.PositionToBoard(target - cell) - 0.5f * ShiftForDirection(targetGravity);
            Add(viewPrefabs.PortalOut, tile, place, ViewFacade.ToZEulerAngle(targetGravity));
        }
        if (cellEntity.hasHatSpawner && levelConfig.HatsParams[cellEntity.hatSpawner.Index] is { } hat)
            AddAtEdge(viewPrefabs.Hat, tile, gravity)?.Get<IHatView>()?.Init(cell, hat);
    }

    private void AddBorder(SceneObject tile, IntVector2 cell)
    {
        Span<bool> isThere = stackalloc bool[Neighbors];
        for (int i = 0; i < Neighbors; i++)
            isThere[i] = _board.CanHoldElement(cell + GetNeighborOffset((Neighbor)i));
        foreach (var side in (ReadOnlySpan<Neighbor>)[Neighbor.Top, Neighbor.Right, Neighbor.Bottom, Neighbor.Left])
        {
            if (!isThere[(int)side])
                SetBorder(tile, side, isThere);
        }
    }

    private void SetBorder(SceneObject tile, Neighbor direction, ReadOnlySpan<bool> isThere)
    {
        var next = NextNeighbor(direction);
        bool hasPrevious = isThere[(int)PreviousNeighbor(direction)], hasNext = isThere[(int)next];
        float half = ViewFacade.CellSize / 2;
        AddPart(GetBorderPrefab(hasNext, hasPrevious), new Vector3(0, half, 0));
        if (hasPrevious)
            AddPart(_parts.InnerCorner, new Vector3(half, half, 0));
        if (!hasNext && !isThere[(int)NextNeighbor(next)])
            AddPart(_parts.OuterCorner, new Vector3(-half, half, 0));

        // Parts are drawn for the upper side.
        void AddPart(SceneObject? template, Vector3 place)
        {
            float angle = GetNeighborAngle(direction);
            var turned = Vector3.Transform(place, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle * (MathF.PI / 180)));
            if (Add(template, tile, turned, angle) is { } part)
                part.Name += direction;
        }
    }

    /// <summary>Where the frame turns inwards, its corner takes a part of the side's length.</summary>
    private SceneObject? GetBorderPrefab(bool needLeftCornerIntend, bool needRightCornerIntend) => (needLeftCornerIntend, needRightCornerIntend) switch
    {
        (false, false) => _parts.BorderFull,
        (true, false) => _parts.BorderShortLeft,
        (false, true) => _parts.BorderShortRight,
        _ => _parts.BorderShortBoth,
    };

    private static IntVector2 GetNeighborOffset(Neighbor neighbor) => neighbor switch
    {
        Neighbor.Top => new(0, -1),
        Neighbor.TopRight => new(-1, -1),
        Neighbor.Right => new(-1, 0),
        Neighbor.BottomRight => new(-1, 1),
        Neighbor.Bottom => new(0, 1),
        Neighbor.BottomLeft => new(1, 1),
        Neighbor.Left => new(1, 0),
        _ => new(1, -1),
    };

    private static Neighbor NextNeighbor(Neighbor neighbor) => (Neighbor)(((int)neighbor + 1) % Neighbors);

    private static Neighbor PreviousNeighbor(Neighbor neighbor) => (Neighbor)(((int)neighbor + Neighbors - 1) % Neighbors);

    private static int GetNeighborAngle(Neighbor neighbor) => (int)neighbor * 45;

    private static Vector3 ShiftForDirection(Direction4 direction) => ViewFacade.PositionToBoard((IntVector2)direction);

    /// <summary>In the middle of the edge towards which things fall.</summary>
    private static SceneObject? AddAtEdge(SceneObject? template, SceneObject tile, Direction4 gravity) =>
        Add(template, tile, 0.5f * ShiftForDirection(gravity), ViewFacade.ToZEulerAngle(gravity));

    private static SceneObject? Add(SceneObject? template, SceneObject parent, Vector3 place, float angle)
    {
        var part = template.Alive()?.Copy(parent);
        if (part is null)
            return null;
        part.LocalPosition = place;
        part.LocalAngle = angle;
        return part;
    }
}
