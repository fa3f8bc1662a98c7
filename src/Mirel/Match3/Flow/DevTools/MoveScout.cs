/*
 * Values each possible move by what it would hit and returns the best. FindBest goes over the
 * cells and asks ValueBooster for use on the spot and ValueSwap for two neighbours; both add up
 * ValueOf, which weighs an open target twice as much as anything else. Targets, colours and pairs
 * are read once at construction, so a scout fits only the state of the board it was made for, and
 * MoveAdviser makes a new one for each search.
 */
using Match3.Elements;

namespace Match3.Infrastructure;

/// <summary>Looks at every move of a board and values what it would hit, as a player does who has more to collect than gems.</summary>
internal sealed class MoveScout(Contexts contexts)
{
    private const int WantedValue = 4;
    /// <summary>
    /// As much as five wanted hits, so that a pair the level asks for outweighs ordinary matches.
    /// </summary>
    private const int PairValue = 5 * WantedValue;
    private const int HindranceValue = 2;
    /// <summary>
    /// For each cell beyond three.
    /// </summary>
    private const int LargeMatchValue = 2;
    private const int LineLength = 3;
    private const int BombReach = 2;

    private readonly StateEntity[] _targets =
        [.. contexts.state.GetTargetsSortedByPriority().Where(static target => !target.IsTargetAchieved())];

    private readonly ElementColor[] _wantedColors =
    [
        .. contexts.state.GetLevelTargetColors(),
        .. contexts.frontItems.GetEntities(FrontItemsMatcher.Lantern).Select(static lantern => lantern.lantern.Color),
    ];

    /// <summary>
    /// Targets that ask for no pair yield null, which OfType drops.
    /// </summary>
    private readonly List<(Predicate<ItemsEntity> One, Predicate<ItemsEntity> Other)> _wantedPairs =
    [
        .. contexts.state.GetTargetsSortedByPriority()
            .Where(static target => !target.IsTargetAchieved()).Select(static target => PairOf(target.target.Type)).OfType<(Predicate<ItemsEntity>, Predicate<ItemsEntity>)>(),
    ];

    /// <summary>
    /// Shared by all calls of ValueSwap, which must clear both sets before filling them.
    /// </summary>
    private readonly HashSet<IntVector2> _matched = [];
    private readonly HashSet<IntVector2> _beside = [];

    public bool WantsMoreThanGems => Array.Exists(_targets, static target => !target.hasColor);

    /// <summary>
    /// The cell to take and the one to swap it with, which is the same for a booster to be used. Null when there is no match
    /// and no booster.
    /// </summary>
    public (IntVector2 From, IntVector2 To)? FindBest()
    {
        (IntVector2, IntVector2)? best = null;
        // A move worth 0 is never taken, and of equal moves the first one found stays.
        int most = 0;
        foreach (var cell in contexts.board.AllPositions)
        {
            if (contexts.items.GetItemIn(cell) is not { } item || !item.CanSwap())
                continue;
            Consider(cell, cell, ValueBooster(item, cell));
            // Right and down suffice: a swap to the left or up is the same pair seen from the
            // other cell.
            Consider(cell, cell + IntVector2.Right, ValueSwap(item, cell, cell + IntVector2.Right));
            Consider(cell, cell + IntVector2.Down, ValueSwap(item, cell, cell + IntVector2.Down));
        }
        return best;

        void Consider(IntVector2 from, IntVector2 to, int value)
        {
            if (value > most)
                (best, most) = ((from, to), value);
        }
    }

    private int ValueSwap(ItemsEntity item, IntVector2 from, IntVector2 to)
    {
        if (contexts.items.GetItemIn(to) is not { } other || !other.CanSwap() || !contexts.board.IsPassableStep(from, to))
            return 0;
        // Either of the two may be the book, since both change places.
        if ((item.isBook && contexts.board.IsBookCollector(to)) || (other.isBook && contexts.board.IsBookCollector(from)))
            return 2 * WantedValue;
        // Must come before the check below, which would give 0 to the very swap that the pair is
        // kept for.
        if (_wantedPairs.Exists(pair => (pair.One(item) && pair.Other(other)) || (pair.One(other) && pair.Other(item))))
            return PairValue;
        if (IsKeptForPair(item) || IsKeptForPair(other))
            return 0;
        if ((item.IsRainbow && other.isGem) || (item.isGem && other.IsRainbow))
            return 2 * WantedValue;
        _matched.Clear();
        // Each item is tried in the other's cell, and the set counts a cell shared by two lines
        // once.
        AddLines(item, to, from);
        AddLines(other, from, to);
        if (_matched.Count == 0)
            return 0;
        _beside.Clear();
        foreach (var cell in _matched)
            _beside.UnionWith(cell.SidePositions());
        // Matched cells are neighbours of one another and would otherwise count twice.
        _beside.ExceptWith(_matched);
        // A bare line of three is worth 1, just enough to beat no move; five cells give 1 + 2 * 2
        // = 5 before anything they hit.
        return 1 + (_matched.Count - LineLength) * LargeMatchValue + _matched.Sum(ValueMatched) + _beside.Sum(ValueBeside);
    }

    /// <summary>The lines that an item would complete in another cell.</summary>
    private void AddLines(ItemsEntity item, IntVector2 at, IntVector2 from)
    {
        if (!item.CanMatch())
            return;
        foreach (var way in (ReadOnlySpan<IntVector2>)[IntVector2.Right, IntVector2.Down])
        {
            var line = new List<IntVector2> { at };
            for (var cell = at + way; IsAlike(cell); cell += way)
                line.Add(cell);
            for (var cell = at - way; IsAlike(cell); cell -= way)
                line.Add(cell);
            if (line.Count >= LineLength)
                _matched.UnionWith(line);
        }

        // The board is not changed for the trial, so the item still stands in the cell it leaves;
        // without the first condition it would lengthen its own line.
        bool IsAlike(IntVector2 cell) =>
            cell != from && contexts.items.GetItemIn(cell) is { } other && other.CanMatch() && other.color.Value == item.color.Value;
    }

    private int ValueMatched(IntVector2 cell)
    {
        int value = ValueFall(cell);
        if (contexts.items.GetItemIn(cell) is { } item)
        {
            // An iced gem of a wanted colour gives 4 + 2 = 6, before covers and ground.
            value += item.hasIced || item.isGateKey ? WantedValue : 0;
            value += item.hasColor && _wantedColors.Contains(item.color.Value) ? HindranceValue : 0;
        }
        foreach (var cover in contexts.frontItems.GetItemsIn(cell))
            value += cover.Kind is { LetsMatch: true } ? ValueOf(cover) : 0;
        foreach (var ground in contexts.backItems.GetItemsIn(cell))
            value += ground.Kind is { IsHitByMatch: true } ? ValueOf(ground) : 0;
        return value;
    }

    private int ValueBeside(IntVector2 cell)
    {
        int value = contexts.items.GetItemIn(cell) is { isCovered: false, Kind: LiveItemKind or CauldronIngredientKind } item ? ValueOf(item) : 0;
        // Covers that let their cell match are left to ValueMatched.
        foreach (var cover in contexts.frontItems.GetItemsIn(cell))
            value += cover.Kind is { IsWornDownByHits: true, LetsMatch: false } or MrSpiritKind ? ValueOf(cover) : 0;
        return value;
    }

    /// <summary>Books come closer to their collectors.</summary>
    private int ValueFall(IntVector2 cell)
    {
        foreach (var book in contexts.items.GetGroup(ItemsMatcher.Book))
        {
            // A smaller y is higher up. One book above is enough; more of them add nothing.
            if (book.position.Value.x == cell.x && book.position.Value.y < cell.y)
                return HindranceValue;
        }
        return 0;
    }

    /// <summary>
    /// With RAINBOW_BOOSTER open this holds for every booster, so none is spent alone or on a gem.
    /// </summary>
    private bool IsKeptForPair(ItemsEntity item) => _wantedPairs.Exists(pair => pair.One(item) || pair.Other(item));

    /// <summary>The boosters that a target wants swapped with each other.</summary>
    private static (Predicate<ItemsEntity> One, Predicate<ItemsEntity> Other)? PairOf(Target target)
    {
        return target switch
        {
            Target.RAINBOW_BOOSTER => (IsRainbow, static item => item.hasBooster),
            Target.RAINBOW_RAINBOW => (IsRainbow, IsRainbow),
            Target.RAINBOW_ROCKET => (IsRainbow, IsRocket),
            Target.RAINBOW_BOMB => (IsRainbow, IsBomb),
            Target.RAINBOW_FROG => (IsRainbow, IsFrog),
            Target.ROCKET_ROCKET => (IsRocket, IsRocket),
            Target.ROCKET_BOMB => (IsRocket, IsBomb),
            Target.ROCKET_FROG => (IsRocket, IsFrog),
            Target.BOMB_BOMB => (IsBomb, IsBomb),
            Target.BOMB_FROG => (IsBomb, IsFrog),
            Target.FROG_FROG => (IsFrog, IsFrog),
            _ => null,
        };

        static bool IsRainbow(ItemsEntity item) => item.IsRainbow;
        static bool IsRocket(ItemsEntity item) => item.IsRocket;
        static bool IsBomb(ItemsEntity item) => item.IsBomb;
        static bool IsFrog(ItemsEntity item) => item.IsFrog;
    }

    /// <summary>
    /// A rainbow gets 0 here, as its worth comes from a swap with a gem in ValueSwap. A bomb
    /// reaches a square of five by five cells around it.
    /// </summary>
    private int ValueBooster(ItemsEntity item, IntVector2 at) => item switch
    {
        _ when IsKeptForPair(item) => 0,
        { IsFrog: true } => 2 * WantedValue,
        { IsBomb: true } => ValueBlast(cell => Math.Max(Math.Abs(cell.x - at.x), Math.Abs(cell.y - at.y)) <= BombReach),
        { IsRocketRow: true } => ValueBlast(cell => cell.y == at.y),
        { IsRocketColumn: true } => ValueBlast(cell => cell.x == at.x),
        _ => 0,
    };

    private int ValueBlast(Func<IntVector2, bool> isHit)
    {
        // A blast that hits nothing still beats having no move.
        int value = 1;
        foreach (var cover in contexts.frontItems.Entities)
        {
            // A cover over several cells counts once, however many of them are hit.
            if (!cover.isDestroyed
                && cover.Kind is { CanBeCleared: true } or { IsWornDownByHits: true } or MrSpiritKind
                && cover.CoveredPositions().Any(isHit))
                value += ValueOf(cover);
        }
        foreach (var item in contexts.items.Entities)
        {
            if ((item.isGateKey || item.hasIced || item.Kind is LiveItemKind or CauldronIngredientKind) && isHit(item.position.Value))
                value += ValueOf(item);
        }
        foreach (var ground in contexts.backItems.Entities)
        {
            if (ground.Kind is { IsHitByMatch: true } && isHit(ground.position.Value))
                value += ValueOf(ground);
        }
        return value;
    }

    /// <summary>
    /// The index is checked against TotalComponents before HasComponent is asked for it. Elements
    /// of no open target still count half, since clearing them makes room.
    /// </summary>
    private int ValueOf(ECS.Systems.ITargetable element) => Array.Exists(_targets, target => element.layer.Value == target.layer.Value
        && target.target.ComponentTypeIndex < element.TotalComponents && element.HasComponent(target.target.ComponentTypeIndex))
            ? WantedValue
            : HindranceValue;
}
