/*
 * Turns loose conveyor pieces into loops. Initialize takes pieces with a direction as starts;
 * LinkFrom walks on from one through NextChainFrom, which follows a given target or searches for a
 * vacant piece and writes the link into the conveyor component. Linked pieces leave both lists, so
 * what remains in _conveyors at the end was reached from no start and is reported.
 */
namespace Match3.ECS.Systems;

/// <summary>Links conveyor pieces to loops. A level gives the direction of at least one piece of each; the others follow from it.</summary>
public sealed class InitConveyorsSystem(Contexts contexts) : IInitializeSystem
{
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly BoardContext _board = contexts.board;

    /// <summary>Pieces that belong to no loop yet.</summary>
    private List<BackItemsEntity> _conveyors = [];

    /// <summary>Where the loop being linked begins, and so has to end.</summary>
    private BackItemsEntity? _currentDirector;

    public void Initialize()
    {
        _conveyors = [.. _backItems.GetGroup(BackItemsMatcher.Conveyor)];
        var directors = _conveyors.FindAll(static piece => piece.conveyor.StepDirection != IntVector2.Zero);
        // Each call removes at least its own director, so this ends even with broken loops.
        while (directors.Count > 0)
            LinkFrom(directors);
        if (_conveyors.Count > 0)
            Log.Error($"Level error: {_conveyors.Count} lost conveyors parts detected!");
        _conveyors = [];
        _currentDirector = null;
    }

    private void LinkFrom(List<BackItemsEntity> directors)
    {
        var director = directors[0];
        _currentDirector = director;
        // No longer in the list, but GetVacantConveyorAt still finds it as the current director,
        // which lets the loop close.
        _conveyors.Remove(director);
        var (current, direction) = (director, IntVector2.Zero);
        do
        {
            var next = NextChainFrom(current, direction);
            // Read after the search, which may only now have given this piece its direction.
            direction = current.conveyor.StepDirection;
            if (next is null)
                break;
            _conveyors.Remove(next);
            directors.Remove(next);
            current = next;
        }
        while (current != director);
        // Already gone if the loop closed; after a break this keeps the director from being tried
        // again.
        directors.Remove(director);
    }

    private BackItemsEntity? NextChainFrom(BackItemsEntity piece, IntVector2 previousDirection)
    {
        var cell = piece.position.Value;
        var (target, step) = (piece.conveyor.TargetPoint, piece.conveyor.StepDirection);
        // A piece with a target keeps its direction. If no vacant piece is there, the target moves
        // to the cell that a circular shift over the board gives, even when that has no vacant
        // piece either and the chain ends.
        if (target != cell)
        {
            if (GetVacantConveyorAt(target) is { } linked)
                return linked;
            var beyond = _board.GetCircularPositionShift(cell, step);
            if (GetVacantConveyorAt(beyond) is not { } next)
            {
                Log.Error($"Level error: conveyor not found, expected at {beyond}");
                next = null;
            }
            piece.ReplaceConveyor(beyond, step);
            return next;
        }
        // A piece without a direction prefers a vacant neighbour; only when no side has one are
        // the circular shifts tried.
        foreach (var direction in SearchDirectionsFrom(previousDirection))
        {
            if (GetVacantConveyorAt(cell + direction) is { } next)
                return Link(piece, cell + direction, direction, next);
        }
        foreach (var direction in SearchDirectionsFrom(previousDirection))
        {
            var beyond = _board.GetCircularPositionShift(cell, direction);
            if (GetVacantConveyorAt(beyond) is { } next)
                return Link(piece, beyond, direction, next);
        }
        Log.Error($"Level error: conveyor not found near {cell}");
        return null;
    }

    private static BackItemsEntity Link(BackItemsEntity piece, IntVector2 target, IntVector2 direction, BackItemsEntity next)
    {
        piece.ReplaceConveyor(target, direction);
        return next;
    }

    /// <summary>
    /// Null for a cell without a piece and for one whose piece is already linked.
    /// </summary>
    private BackItemsEntity? GetVacantConveyorAt(IntVector2 cell) =>
        _currentDirector?.position.Value == cell ? _currentDirector : _conveyors.Find(piece => piece.position.Value == cell);

    /// <summary>Straight on, then to either side, never back.</summary>
    private static IEnumerable<IntVector2> SearchDirectionsFrom(IntVector2 direction)
    {
        var sides = IntVector2.SideDirections;
        int index = sides.IndexOf(direction);
        // Index 3 gives 3, 0 and 2 and leaves out 1, the way back, so the four directions have to
        // be in turning order. A direction not among them, like the zero at the start, gives them
        // all.
        return index < 0 ? sides : [sides[index], sides[(index + 1) % 4], sides[(index + 3) % 4]];
    }
}
