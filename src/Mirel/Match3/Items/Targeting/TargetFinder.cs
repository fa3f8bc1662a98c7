/*
 * Picks one board cell for a hit, choosing at random among the cells that pass CanBeATarget.
 * PrepareCaches collects the forbidden cells into a shared set, and the searches then differ only
 * in which items they offer. GetGameTargetPosition fills the shared priority lists for one
 * unachieved target after another until a cell is found; the other searches build their own
 * candidates from the contexts. All of them end in GetPositionOfRandomItem, which returns null
 * when nothing is allowed, so a caller can fall back to another search. Initialize has to run
 * first, since the target searches read what it stores.
 */
using Match3.Elements;

namespace Match3.ECS;

/// <summary>
/// Finds the cell that it helps the player most to hit. Every search must stand between <see cref="PrepareCaches"/> and
/// <see cref="ClearCaches"/>.
/// </summary>
public sealed partial class TargetFinder
{
    private readonly FrontItemsContext _frontItems;
    private readonly ItemsContext _items;
    private readonly BackItemsContext _backItems;
    private readonly BoardContext _board;
    private readonly StateContext _state;
    private readonly ReactionsContext _reactions;
    private readonly CellStatesContext _cellStates;
    private readonly IRandomProvider _random;
    private readonly FallingModel _falling;
    private readonly PrioritizedLists _targetsLists = new();
    private readonly HashSet<IntVector2> _excludedPositions = [];
    /// <summary>
    /// Keyed by target type. Each action puts its candidates into _targetsLists, which is why that
    /// list is cleared before the call.
    /// </summary>
    private readonly Dictionary<Target, Action<StateEntity, TargetChoiceParams>> _getItemsMap = [];
    private StateEntity[] _targets = [];
    private ItemsEntity[] _cachedItems = [];
    private BackItemsEntity[] _cachedMasks = [];
    private HashSet<IntVector2>? _explodedThinAmber;
    private HashSet<IntVector2>? _explodedMist;

    public TargetFinder(Contexts contexts, IRandomProvider random, FallingModel falling)
    {
        (_frontItems, _items, _backItems) = (contexts.frontItems, contexts.items, contexts.backItems);
        (_board, _state, _reactions, _cellStates) = (contexts.board, contexts.state, contexts.reactions, contexts.cellStates);
        (_random, _falling) = (random, falling);
    }

    /// <summary>Once a level, when its targets exist.</summary>
    public void Initialize()
    {
        _targets = _state.GetTargetsSortedByPriority();
        FillItemsMap();
    }

    /// <summary>Notes which cells must not be chosen until <see cref="ClearCaches"/>.</summary>
    public void PrepareCaches()
    {
        // Starts from an empty set, so exclusions from an earlier search cannot leak in even if
        // its ClearCaches was missed.
        ClearCaches();
        _cachedItems = _items.GetEntities();
        _cachedMasks = _backItems.GetEntities(BackItemsMatcher.Mask);
        // A front item shields its cell from the stoning and occupied rules below: the cell stays
        // open because there is something on top to hit.
        var frontPositions = _frontItems.GetEntities(FrontItemsMatcher.Position).Select(static item => item.position.Value).ToHashSet();
        foreach (var cell in _reactions.GetGroup(ReactionsMatcher.StoningCell))
        {
            if (!cell.isEyeOff && !frontPositions.Contains(cell.position.Value))
                _excludedPositions.Add(cell.position.Value);
        }
        foreach (var booster in _items.GetGroup(ItemsMatcher.Booster))
        {
            // Only a free rainbow is kept from being hit. A covered or locked one adds no
            // exclusion here.
            if (booster is { IsRainbow: true, hasPosition: true, isCovered: false, isLocked: false })
                _excludedPositions.Add(booster.position.Value);
        }
        foreach (var cover in _frontItems.GetGroup(CoverKind.Matching(static kind => kind.IsBlastProof)))
        {
            if (cover.hasPosition)
                _excludedPositions.Add(cover.position.Value);
        }
        foreach (var cell in _cellStates.GetGroup(CellStatesMatcher.Position))
        {
            if (_cellStates.IsOccupied(cell.position.Value) && !frontPositions.Contains(cell.position.Value))
                _excludedPositions.Add(cell.position.Value);
        }
    }

    /// <summary>
    /// Forgets the exclusions and the exploded sets. The item and mask snapshots stay until the
    /// next PrepareCaches replaces them.
    /// </summary>
    public void ClearCaches()
    {
        _excludedPositions.Clear();
        _explodedThinAmber = null;
        _explodedMist = null;
    }

    /// <summary>A cell that brings the player closer to one of the level's targets.</summary>
    public IntVector2? GetGameTargetPosition(PositionFilter? filter, TargetChoiceParams choiceParams)
    {
        _targets.Shuffle(_random);
        foreach (var target in _targets)
        {
            if (target.IsTargetAchieved())
                continue;
            // The lists are shared by all targets. Without this, candidates of the previous target
            // would be drawn for the current one; a type with no action leaves them empty, and the
            // loop goes on.
            _targetsLists.Clear();
            if (_getItemsMap.TryGetValue(target.target.Type, out var fill))
                fill(target, choiceParams);
            else
                Log.Error($"{target.target.Type} not implemented in GetItemsForTarget!");
            if (GetPositionOfRandomItem(filter) is { } position)
                return position;
        }
        return null;
    }

    /// <summary>
    /// Low-priority items count only when no high-priority one has an allowed cell. With three high
    /// items all on excluded cells and two low ones open, the draw is between the two low ones.
    /// </summary>
    public IntVector2? GetPositionOfRandomItem(PositionFilter? filter) =>
        GetPositionOfRandomItem(_targetsLists.HiItems, filter) ?? GetPositionOfRandomItem(_targetsLists.LoItems, filter);

    /// <summary>
    /// Items without a position are dropped before the position is read. Cells are not made
    /// distinct, so two items in one cell enter the draw twice: (1,1), (1,1), (2,3) gives a list of
    /// three. An empty list returns null without using the random provider.
    /// </summary>
    public IntVector2? GetPositionOfRandomItem(IEnumerable<IPosition> items, PositionFilter? filter)
    {
        var positions = items.Where(static item => item.hasPosition).Select(static item => item.position.Value)
            .Where(position => CanBeATarget(position, filter)).ToList();
        return positions.Count == 0 ? null : positions.GetValue(_random);
    }

    /// <summary>
    /// A null filter accepts every cell. Rows below zero are refused, but x and the upper edges are
    /// not checked here, so candidates must already lie within them.
    /// </summary>
    public bool CanBeATarget(IntVector2 position, PositionFilter? filter) =>
        position.y >= 0
        && (filter?.IsMatches(position) ?? true)
        && !AlreadyHasFrogTarget(position)
        && !_excludedPositions.Contains(position);

    /// <summary>Two frogs never land on the same cell.</summary>
    public bool AlreadyHasFrogTarget(IntVector2 position)
    {
        // Looks up reactions through the position index, so only those in this cell are visited.
        foreach (var reaction in _reactions.GetEntitiesWithPosition(position))
        {
            if (reaction.hasFrogTarget)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Offers things that stand in the way rather than items of a particular target. Lantern gems
    /// and gate keys join only while their own target is not open, that is, absent from the level
    /// or already achieved.
    /// </summary>
    public IntVector2? GetBlockerPosition(PositionFilter? filter)
    {
        IEnumerable<IPosition> candidates = _items.GetEntities(ItemsMatcher.AnyOf(ItemsMatcher.Barrel, ItemsMatcher.Iced, ItemsMatcher.Coin));
        if (!IsTargetOpen(Target.LANTERN))
            candidates = candidates.Concat(GetLanternGems());
        if (!IsTargetOpen(Target.GATE))
            candidates = candidates.Concat(_items.GetEntities(ItemsMatcher.GateKey));
        IEnumerable<FrontItemsEntity> covers =
        [
            .. _frontItems.GetEntities(CoverKind.Matching(static kind => kind.IsFrogTarget)),
            .. SkipExplodedThinAmberPositions(_frontItems.GetEntities(FrontItemsMatcher.Amber)),
            .. SkipExplodedDarknessPositions(_frontItems.GetEntities(FrontItemsMatcher.Darkness)),
        ];
        // While a lotus target is open, thin amber is left out of the covers, whichever of the
        // lists above it came from.
        if (IsTargetOpen(Target.LOTUS))
            covers = covers.Where(static cover => !IsThinAmber(cover));
        // A cover can be both a frog target and amber or darkness; Distinct keeps it from having a
        // double chance.
        return GetPositionOfRandomItem(candidates.Concat(covers.Distinct()), filter);
    }

    public IntVector2? GetSpecialFrogPosition(PositionFilter? filter) =>
        GetPositionOfRandomItem(GetFreeBoosters().Where(static booster => booster.IsFrog), filter);

    /// <summary>Any ordinary piece, when nothing better is left.</summary>
    public IntVector2? GetLastRandomPosition(PositionFilter? filter) => GetPositionOfRandomItem(
        _items.GetEntities(ItemsMatcher.AnyOf(ItemsMatcher.Gem, ItemsMatcher.EmptyBooster, ItemsMatcher.Booster).NoneOf(ItemsMatcher.Locked))
            .Where(static item => !item.IsRainbow),
        filter);

    public IntVector2? GetBonusTimeBoostersPosition(PositionFilter? filter) =>
        GetPositionOfRandomItem(GetFreeBoosters().Where(static booster => booster.IsBomb || booster.IsRocket), filter);

    public IntVector2? GetBonusTimeCoinsPosition(PositionFilter? filter) =>
        GetPositionOfRandomItem(_items.GetEntities(ItemsMatcher.AllOf(ItemsMatcher.Coin).NoneOf(ItemsMatcher.Locked)), filter);

    /// <summary>
    /// Free means not locked. Covered boosters are still returned.
    /// </summary>
    private ItemsEntity[] GetFreeBoosters() => _items.GetEntities(ItemsMatcher.AllOf(ItemsMatcher.Booster).NoneOf(ItemsMatcher.Locked));

    /// <summary>
    /// False both for a target the level lacks and for one already achieved, and for every type
    /// before Initialize.
    /// </summary>
    private bool IsTargetOpen(Target type) => Array.Exists(_targets, target => target.target.Type == type && !target.IsTargetAchieved());
}
