/*
 * Gives all graphics of one view a common drawing order, worked out from the state of the entity
 * it shows. ConnectEntity settles the sorting type, subscribes to the entity's component events
 * and sorts once; after that OnAdded and OnReplaced sort again when a change matters to that type.
 * DisconnectEntity must run before the view takes another entity, or the old one would keep
 * calling the handlers.
 */
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>Decides which views of a sorting layer lie over which, and keeps that current.</summary>
public sealed class ItemDepthSorting
{
    /// <summary>Puts what is ordered by rows below everything of the usual order 0.</summary>
    private const int ORDERED_FRONT_SHIFT = 15;

    /// <summary>
    /// Collected once in the constructor, inactive children included.
    /// </summary>
    private readonly List<Graphic> _renders;
    private readonly ComponentChanged _added;
    private readonly ComponentReplaced _replaced;
    private IEntity? _entity;
    private SortingType _sortType;

    public ItemDepthSorting(SceneObject view)
    {
        _renders = view.GetAllInChildren<Graphic>(inactive: true);
        _added = OnAdded;
        _replaced = OnReplaced;
    }

    private enum SortingType
    {
        Undefined = 0,
        Unsupported = 1,
        Fog = 2,
        Gem = 3,
        Booster = 4,
        Box = 5,
        Ice = 6,
        SpiritFrame = 7,
        MrSludger = 8,
        Coffer = 9,
    }

    public void ConnectEntity(IEntity entity)
    {
        _entity = entity;
        // Decided by the first entity and kept across reconnects, so a view that is used again
        // must get entities of the same kind.
        if (_sortType == SortingType.Undefined)
            _sortType = TypeOf(entity);
        if (_sortType == SortingType.Unsupported)
            return;
        entity.ComponentAdded += _added;
        entity.ComponentReplaced += _replaced;
        Sort();
    }

    public void DisconnectEntity()
    {
        if (_entity is null)
            return;
        // For an unsupported type nothing was subscribed, and removing an absent handler does
        // nothing.
        _entity.ComponentAdded -= _added;
        _entity.ComponentReplaced -= _replaced;
        _entity = null;
    }

    /// <summary>
    /// The first matching arm wins: an item that has a booster and is also a gem sorts as a
    /// booster.
    /// </summary>
    private static SortingType TypeOf(IEntity entity) => entity switch
    {
        BackItemsEntity { isFog: true } => SortingType.Fog,
        ItemsEntity { hasBooster: true } => SortingType.Booster,
        ItemsEntity { isGem: true } => SortingType.Gem,
        ItemStatesEntity { hasIced: true } => SortingType.Ice,
        FrontItemsEntity { hasCoffer: true } => SortingType.Coffer,
        FrontItemsEntity { isMrSludger: true } => SortingType.MrSludger,
        FrontItemsEntity { isSpiritFrame: true } => SortingType.SpiritFrame,
        FrontItemsEntity { isBox: true } => SortingType.Box,
        _ => SortingType.Unsupported,
    };

    private void OnAdded(IEntity entity, int index, IComponent component)
    {
        if ((_sortType == SortingType.Gem && component is DestroyingComponent)
            || (_sortType == SortingType.Booster && component is BoostersMergeComponent))
            Sort();
    }

    private void OnReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        // The whole "or" list belongs to one pattern, so the position check applies to all four
        // types. Fog and coffers are not sorted again when they move.
        if (current is PositionComponent && _sortType is SortingType.Ice or SortingType.Box or SortingType.SpiritFrame or SortingType.MrSludger)
            Sort();
    }

    private void Sort()
    {
        if (FindOrder() is not { } order)
            return;
        foreach (var renderer in _renders)
            renderer.Order = order;
    }

    /// <summary>Null leaves it as it is.</summary>
    private int? FindOrder()
    {
        // Comes before the types, and 2 is above the highest order a gem or booster gets below,
        // which is 1.
        if (_entity is ItemsEntity { isHighlightedByRainbow: true })
            return 2;
        // Without a position the entity sorts as if it stood at (0, 0).
        var cell = _entity is IPosition { hasPosition: true } placed ? placed.position.Value : IntVector2.Zero;
        switch (_sortType)
        {
            case SortingType.Fog:
                var board = Contexts.sharedInstance.board.board;
                int lives = _entity is ILives { hasLives: true } living ? living.lives.Value : 0;
                // Cells count up column by column, and each life adds a whole board. On a board 8
                // wide and 9 high, cell (2, 3) gives 3 + 18 = 21 without lives and 93 with one, so
                // more lives lie over any cell with fewer.
                return cell.y + cell.x * board.Height + lives * board.Height * board.Width;
            case SortingType.Gem:
                return OrderOf((ItemsEntity)_entity!);
            case SortingType.Booster:
                return ((ItemsEntity)_entity!).isBoostersMerge ? -1 : 0;
            case SortingType.Coffer:
                return cell.x + cell.y;
            default:
                // Row 4 gives -11; the result stays below 0 for rows under 15.
                return cell.y - ORDERED_FRONT_SHIFT;
        }
    }

    /// <summary>Gems that are drawn into a new booster's place lie over each other the nearer they are to it.</summary>
    private static int? OrderOf(ItemsEntity gem)
    {
        // Only a matched gem that is being destroyed needs a special order.
        if (!gem.hasDestroying || !gem.isMatched)
            return 0;
        var contexts = Contexts.sharedInstance;
        foreach (var reaction in contexts.reactions.GetEntitiesWithPosition(gem.position.Value))
        {
            if (!reaction.hasMatchCell)
                continue;
            var match = contexts.reactions.GetEntitiesWithMatch(reaction.matchCell.MatchId).First;
            // The match spawns no booster, or no item is left in its place, so there is nothing to
            // order by and the present order stays.
            if (match is not { hasBoosterSpawn: true } || contexts.items.GetItemIn(match.position.Value) is not { } target)
                return null;
            // The gem in the booster's own place lies over those that arrive.
            if (target == gem)
                return 1;
            var way = match.position.Value - gem.position.Value;
            // Minus the number of steps to the target: 2 cells across and 1 down give -3, which
            // lies under a neighbour's -1.
            return -(Math.Abs(way.x) + Math.Abs(way.y));
        }
        return null;
    }
}
