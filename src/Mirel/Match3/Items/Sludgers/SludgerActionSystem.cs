/*
 * Lets each sludger that isn't stunned act once the board is calm. A breadth-first search over the
 * cells it can walk, portals included, finds the nearest ring with room for sludge, and the
 * sludger takes the first step that way. Before moving it adds a layer to the cell it leaves. The
 * search state in _availableDirections is shared by the methods and cleared for each sludger.
 * Initialize must run first, as the board's size limits the search.
 */
namespace Match3.ECS.Systems;

/// <summary>At the end of a turn each sludger leaves sludge behind and takes a step towards the nearest cell that can take more of it.</summary>
public sealed class SludgerActionSystem(Contexts contexts, IRandomProvider random, M3Settings settings, PortalsModel portals, FallingModel falling)
    : AfterCalmSystem(contexts, CalmWaiter.SludgerAndDarkness), IInitializeSystem
{
    /// <summary>
    /// A cell with this many layers is full: it takes no more and is no goal for the search.
    /// </summary>
    private const int MAX_SLUDGE_LIVES = 2;

    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<FrontItemsEntity> _sludgers = contexts.frontItems.GetGroup(FrontItemsMatcher.MrSludger);

    /// <summary>The cells that the search of one sludger has reached.</summary>
    private readonly Dictionary<IntVector2, SludgerWay> _availableDirections = [];

    private int _columns;
    private int _rows;

    public void Initialize() => (_columns, _rows) = (_board.board.Width, _board.board.Height);

    protected override void SafeExecute(List<StateEntity> entities)
    {
        // Darkness shares this calm, so the input block set by MrSludgersWaitCalmingSystem tells
        // whether sludgers asked for it.
        if (!_input.IsBlockedBy(InputBlocker.Sludger))
            return;
        _input.Unblock(InputBlocker.Sludger);
        ProcessSludgers();
    }

    private void ProcessSludgers()
    {
        foreach (var sludger in _sludgers)
        {
            // Tests for the component, not its value, so a stun that has counted down to 0 still
            // costs the turn.
            if (!sludger.hasStunned)
                DoAction(sludger);
        }
    }

    private void DoAction(FrontItemsEntity sludger)
    {
        var cell = sludger.position.Value;
        var steps = GetAvailablePositionsFrom(cell);
        // A sludger that is walled in leaves no sludge either.
        if (steps.Count == 0)
            return;
        TryAddSludge(cell);
        MoveSludgerTo(sludger, steps.GetValue(random));
    }

    /// <summary>The first steps towards the nearest cells with least sludge. One that leads to several of them stands there as often.</summary>
    private List<IntVector2> GetAvailablePositionsFrom(IntVector2 source)
    {
        _availableDirections.Clear();
        var start = GetPrioritizedWay(source);
        CalcWayDirections(start);
        // When the cells within reach are full, the sludger still moves, to any open neighbour.
        return FindNearest(start) ?? [.. start.AvailableWays];
    }

    /// <summary>Null when no cell within reach can take more sludge.</summary>
    private List<IntVector2>? FindNearest(SludgerWay start)
    {
        // Each round moves one step outward. An unblocked way in the frontier ensures that next is
        // not empty, which Min below needs.
        for (List<SludgerWay> frontier = [start]; frontier.Exists(static way => !way.IsBlocked);)
        {
            // Two cells may open onto the same one, hence Distinct. ToList registers the whole
            // ring before directions are worked out from it, so its cells don't lead to each
            // other.
            var next = frontier.SelectMany(static way => way.AvailableWays).Distinct().Select(GetPrioritizedWay).ToList();
            foreach (var way in next)
            {
                // When several cells lead here, chance decides whose first step counts.
                var parent = frontier.FindAll(before => before.AvailableWays.Contains(way.Position)).GetValue(random);
                // In the first ring the cell is its own first step; farther rings inherit it from
                // the parent.
                way.OriginWay = parent == start ? way.Position : parent.OriginWay;
            }
            // Distance comes before thickness: a near cell with 1 layer beats a bare one a ring
            // farther out. If a ring has 2, 1 and 1 layers and both ones lie behind (4,3), the
            // result is (4,3) twice.
            int least = next.Min(static way => way.TargetPriority);
            if (least < MAX_SLUDGE_LIVES)
                return [.. next.Where(way => way.TargetPriority == least).Select(static way => way.OriginWay)];
            next.ForEach(CalcWayDirections);
            frontier = next;
        }
        return null;
    }

    private SludgerWay GetPrioritizedWay(IntVector2 cell)
    {
        // Looking a cell up also marks it as reached, which closes it to later steps. Bare ground
        // counts as 0 layers.
        if (!_availableDirections.TryGetValue(cell, out var way))
            _availableDirections[cell] = way = new SludgerWay(cell, GetSludgeAt(cell) is { hasLives: true } sludge ? sludge.lives.Value : 0);
        return way;
    }

    private void CalcWayDirections(SludgerWay way)
    {
        way.Left = GetPositionForDirection(way.Position, IntVector2.Left);
        way.Up = GetPositionForDirection(way.Position, IntVector2.Up);
        way.Right = GetPositionForDirection(way.Position, IntVector2.Right);
        way.Down = GetPositionForDirection(way.Position, IntVector2.Down);
    }

    private IntVector2 GetPositionForDirection(IntVector2 source, IntVector2 direction)
    {
        var gravity = (IntVector2)falling.GravityIn(source);
        var target = source + direction;
        // A step along gravity from a cell with a portal lands at the portal's exit, and one
        // against gravity may use a reverse portal. Such jumps skip the tests for the board's edge
        // and passable steps, which apply to neighbours.
        if (direction == gravity && portals.HasPortalFrom(source))
            target = portals.PortalFrom(source);
        else if (direction == -gravity && portals.HasReversePortalFrom(source))
            target = portals.ReversePortalFrom(source);
        else if (!IsPointOnBoard(target) || !_board.IsPassableStep(source, target))
            return SludgerWay.Blocked;
        // Portal exits must pass these tests too. Cells already reached are closed, so the search
        // can't run in circles and comes to an end.
        return _availableDirections.ContainsKey(target) || !_board.CanHoldElement(target) || HasImpassableItemAt(target) ? SludgerWay.Blocked : target;
    }

    /// <summary>
    /// Any front item blocks, another sludger included. A cell without an item passes the last
    /// test, as null matches none of the patterns.
    /// </summary>
    private bool HasImpassableItemAt(IntVector2 cell) =>
        _frontItems.GetItemIn(cell) is not null
        || _cellStates.IsOccupied(cell)
        || _items.GetItemIn(cell) is { isLocked: true } or { isCovered: true } or { hasIced: true } or { hasBarrel: true }
            or { hasCauldron: true } or { hasCauldronIngredient: true };

    private bool IsPointOnBoard(IntVector2 cell) => cell.x >= 0 && cell.y >= 0 && cell.x < _columns && cell.y < _rows;

    private void TryAddSludge(IntVector2 cell)
    {
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            // Ground with a conveyor takes no sludge, though the sludger still moves on.
            if (ground.hasConveyor)
                return;
        }
        if (GetSludgeAt(cell) is { } sludge)
        {
            int lives = sludge.hasLives ? sludge.lives.Value : 0;
            // Layers go from 0 to 1 and from 1 to 2, then stay.
            if (lives < MAX_SLUDGE_LIVES)
                sludge.ReplaceLives(lives + 1);
            return;
        }
        _backItems.CreateSludge(cell, 1);
        // Only a new patch affects the level's sludge target; a thicker layer returns above.
        if (_state.GetTarget(Target.SLUDGE) is { } target)
            _contexts.MissTarget(target);
    }

    private BackItemsEntity? GetSludgeAt(IntVector2 cell)
    {
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            if (ground.isSludge)
                return ground;
        }
        return null;
    }

    private void MoveSludgerTo(FrontItemsEntity sludger, IntVector2 to)
    {
        var from = sludger.position.Value;
        // Set before the move, as ItemUncoverBySludgerSystem frees this cell and MrSludgerView
        // takes the dash direction from it.
        sludger.ReplacePreviousPosition(from);
        bool isBackward = portals.CanReverseTeleport(from, to);
        bool isTeleporting = isBackward || portals.CanTeleport(from, to);
        if (isTeleporting)
        {
            var (into, outOf) = (falling.GravityIn(from), falling.GravityIn(to));
            // Gravity is read at both ends, as it may differ. With gravity down at both, a forward
            // jump goes in and out downward, a backward one upward.
            sludger.ReplaceTeleporting(isBackward ? -into : into, isBackward ? -outOf : outOf);
        }
        sludger.MoveTo(to, isTeleporting ? settings.SludgerTeleportTicks : settings.SludgerMoveTicks);
    }

    /// <summary>One cell that a sludger can reach.</summary>
    /// <param name="targetPriority">The layers of sludge in it.</param>
    private sealed class SludgerWay(IntVector2 position, int targetPriority)
    {
        /// <summary>Stands for a direction that leads nowhere.</summary>
        public static readonly IntVector2 Blocked = new(-1, -1);

        public int TargetPriority => targetPriority;

        public IntVector2 Position => position;

        /// <summary>The first step on the way here.</summary>
        public IntVector2 OriginWay { get; set; }

        /// <summary>
        /// All four directions start out blocked, so a way offers no steps until CalcWayDirections
        /// has filled them in.
        /// </summary>
        public IntVector2 Left { get; set; } = Blocked;

        public IntVector2 Up { get; set; } = Blocked;

        public IntVector2 Right { get; set; } = Blocked;

        public IntVector2 Down { get; set; } = Blocked;

        public IEnumerable<IntVector2> AvailableWays => new[] { Left, Up, Right, Down }.Where(static way => way != Blocked);

        public bool IsBlocked => !AvailableWays.Any();
    }
}
