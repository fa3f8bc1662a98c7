using System.Collections.Immutable;
using Match3.ECS.Systems;

namespace Match3.ECS;

/// <summary>
/// Which way items fall, in which order, and how long they take. Computed once for a finished board; queries look up tables
/// that reach one cell beyond the board, since new items come from there.
/// </summary>
public sealed partial class FallingModel(PortalsModel portals)
{
    public enum Cell : byte
    {
        None = 0,
        Empty = 1,
        Spawn = 2,
        PassThrought = 3,
    }

    private static readonly IntVector2 _noPosition = new(-9, -9);

    /// <summary>The diagonals of each gravity: first clockwise, then the other.</summary>
    private static readonly Dictionary<Direction4, ImmutableArray<IntVector2>> _sideDirections = new()
    {
        [Direction4.Down] = [IntVector2.DownLeft, IntVector2.DownRight],
        [Direction4.Left] = [IntVector2.UpLeft, IntVector2.DownLeft],
        [Direction4.Up] = [IntVector2.UpRight, IntVector2.UpLeft],
        [Direction4.Right] = [IntVector2.DownRight, IntVector2.UpRight],
    };

    private ExtrudedBoardTable<Cell> _cachedBoard = null!;
    private ExtrudedBoardTable<Direction4> _gravity = null!;
    private ExtrudedBoardTable<IntVector2> _fallDownMapping = null!;
    private ExtrudedBoardTable<FallManeuver> _availableFallManeuvers = null!;
    private ImmutableArray<IntVector2> _topPositions = [];
    private ImmutableArray<IntVector2> _downflowPositions = [];
    private ImmutableArray<IntVector2> _upflowPositions = [];
    private int _rows;
    private int _columns;

    /// <summary>For a level that nobody plays.</summary>
    public static FallingModel Of(LevelConfig level)
    {
        var portals = new PortalsModel(level);
        var falling = new FallingModel(portals);
        new CreateBoardSystem(new Contexts(), level, portals, falling).Initialize();
        return falling;
    }

    /// <summary>Also for the cells just outside the board.</summary>
    public Direction4 GravityIn(IntVector2 pos) => _gravity[pos];

    /// <summary>The two diagonal steps down.</summary>
    public ImmutableArray<IntVector2> SideWaysFrom(IntVector2 pos) => _sideDirections[_gravity[pos]];

    /// <summary>Goes one cell down the fall path, through a portal if there is one. At the path's end the position stays.</summary>
    public bool TryFallDown(ref IntVector2 pos)
    {
        var target = _fallDownMapping[pos];
        if (target == _noPosition)
            return false;
        pos = target;
        return true;
    }

    /// <summary>Whether an item falls straight from one cell to the other, through a portal too.</summary>
    public bool CanFallDown(IntVector2 fromPos, IntVector2 toPos) => _fallDownMapping[fromPos] == toPos;

    /// <summary>The way on which an item beside, above or below the board comes in.</summary>
    public Direction4 DirectionToBoardFrom(IntVector2 pos) =>
        pos.x < 0 ? Direction4.Right
        : pos.x >= _columns ? Direction4.Left
        : pos.y < _rows ? Direction4.Down
        : Direction4.Up;

    public FallManeuver GetFallManeuver(IntVector2 fromPos, IntVector2 toPos)
    {
        if (portals.CanTeleport(fromPos, toPos))
            return FallManeuver.Teleport;
        var step = toPos - fromPos;
        if (step == (IntVector2)_gravity[fromPos])
            return FallManeuver.Direct;
        var sideWays = SideWaysFrom(fromPos);
        return step == sideWays[0] ? FallManeuver.ClockWise
            : step == sideWays[1] ? FallManeuver.CCW
            : FallManeuver.None;
    }

    public bool HasAvailableManeuver(IntVector2 pos, FallManeuver directions) => (_availableFallManeuvers[pos] & directions) != 0;

    public bool IsFallManeuverAvailable(IntVector2 fromPos, IntVector2 toPos) => HasAvailableManeuver(fromPos, GetFallManeuver(fromPos, toPos));

    public IEnumerable<IntVector2> GetAvailableSideFallPositions(IntVector2 fromPos)
    {
        if (HasAvailableManeuver(fromPos, FallManeuver.ClockWise))
            yield return fromPos + SideWaysFrom(fromPos)[0];
        if (HasAvailableManeuver(fromPos, FallManeuver.CCW))
            yield return fromPos + SideWaysFrom(fromPos)[1];
    }

    /// <summary>A cell to which items can come back by falling alone, if there is one.</summary>
    public IntVector2? FindLoop()
    {
        var done = new Dictionary<IntVector2, bool>();
        foreach (var cell in BoardCells)
        {
            if (FindLoop(cell, done) is { } loop)
                return loop;
        }
        return null;
    }

    /// <summary>A cell that holds items and that no new one ever reaches, if there is one.</summary>
    /// <param name="sources">Where new ones come from besides the spawners.</param>
    public IntVector2? FindDry(IEnumerable<IntVector2> sources)
    {
        var reached = BoardCells.Where(cell => _cachedBoard[cell] == Cell.Spawn).Concat(sources).ToHashSet();
        var left = new Stack<IntVector2>(reached);
        while (left.TryPop(out var cell))
        {
            foreach (var next in GetExits(cell).Where(reached.Add))
                left.Push(next);
        }
        foreach (var cell in BoardCells)
        {
            if (CellCanHoldElement(cell) && !reached.Contains(cell))
                return cell;
        }
        return null;
    }

    /// <param name="done">Cells on the way here are false, those that lead nowhere new true.</param>
    private IntVector2? FindLoop(IntVector2 cell, Dictionary<IntVector2, bool> done)
    {
        if (done.TryGetValue(cell, out bool isDone))
            return isDone ? null : cell;
        done[cell] = false;
        foreach (var next in GetExits(cell))
        {
            if (FindLoop(next, done) is { } loop)
                return loop;
        }
        done[cell] = true;
        return null;
    }

    private IEnumerable<IntVector2> GetExits(IntVector2 cell)
    {
        if (!CanFallFromCell(cell))
            return [];
        var straight = portals.HasPortalFrom(cell) ? portals.PortalFrom(cell) : cell + GravityIn(cell);
        return GetAvailableSideFallPositions(cell).Append(straight).Where(next => IsFallManeuverAvailable(cell, next) && CanFallToCell(next));
    }

    /// <summary>The heads of all fall paths, in a list of the caller's own.</summary>
    public List<IntVector2> GetTopPositions() => [.. _topPositions];

    /// <summary>Path after path, each from its head down to the last cell that can still be left.</summary>
    public ImmutableArray<IntVector2> DownflowForward() => _downflowPositions;

    /// <summary>The same cells from last to first: who walks them this way finds the cell below already vacated.</summary>
    public ImmutableArray<IntVector2> DownflowBackward() => _upflowPositions;

    public bool IsPointOnBoard(IntVector2 pos) => pos.x >= 0 && pos.x < _columns && pos.y >= 0 && pos.y < _rows;

    public bool IsPointOutOfBoard(IntVector2 pos) => !IsPointOnBoard(pos);

    public bool IsPassThroughtCell(IntVector2 pos) => _cachedBoard[pos] == Cell.PassThrought;

    public bool CellCanHoldElement(IntVector2 pos) => _cachedBoard[pos] is Cell.Empty or Cell.Spawn;

    /// <summary>Into a pass-through cell only if the one behind it can hold the item.</summary>
    public bool CanFallToCell(IntVector2 pos)
    {
        if (IsPointOutOfBoard(pos))
            return false;
        if (!IsPassThroughtCell(pos))
            return CellCanHoldElement(pos);
        var next = pos + _gravity[pos];
        return IsPointOnBoard(next) && CellCanHoldElement(next);
    }

    public bool CanFallFromCell(IntVector2 pos) => CanFallToCell(pos);

    /// <summary>How long an item takes from one distance to the other when it fell from rest.</summary>
    public int GetFlyTicks(float prevFallDistance, float fallDistance)
    {
        var settings = Configuration.Settings;
        float acceleration = settings.FallAcceleration;
        float rate = settings.TickRate;
        return (int)MathF.Floor(rate * MathF.Sqrt(2 * fallDistance / acceleration) - rate * MathF.Sqrt(2 * prevFallDistance / acceleration));
    }
}
