/*
 * Walks ingredients step by step. A new path starts the first step, and the end of each move
 * triggers the next until the path's length is reached; MoveIngredientsFinishSystem then removes
 * the path. For each step the cell ahead is cleared, the ingredient is sent there, and the cell
 * behind gets a gem and loses its guide. A cauldron ahead ends the walk, and
 * CollectIngredientSystem does the rest.
 */
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Takes an ingredient one cell along its path, through all that stands there. Behind it the path is gone and a new gem lies.</summary>
public sealed class MoveIngredientSystem(Contexts contexts, IRandomProvider random, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    /// <summary>How long a rainbow in the way waits, in seconds.</summary>
    private const float RainbowDelay = 0.3f;

    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly BoardContext _board = contexts.board;
    private readonly Group<FrontItemsEntity> _amethysts = contexts.frontItems.GetGroup(FrontItemsMatcher.Amethyst);

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Path).Added(),
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Moving).Removed());

    /// <summary>
    /// Moving is set within each step, which keeps an ingredient out of here until it has arrived,
    /// even though its path changes too.
    /// </summary>
    protected override bool Filter(ItemsEntity entity) =>
        entity is { hasCauldronIngredient: true, hasPath: true, hasMoving: false, isDestroyed: false, hasDestroying: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var ingredient in entities)
            MoveIngredient(ingredient);
    }

    private void MoveIngredient(ItemsEntity ingredient)
    {
        if (ingredient.hasStoned)
        {
            // Removing the path is what lets MoveIngredientsFinishSystem notice this ingredient
            // and open the input again.
            ingredient.RemovePath();
            return;
        }
        // Step holds the steps already begun. Three hits start as length 3 and step 0, give steps
        // 1, 2 and 3, and the fourth try stops below.
        var (length, step) = (ingredient.path.Length, ingredient.path.Step + 1);
        if (step > length)
            return;
        // Read before MoveTo changes the position: the gem and the used guide belong to the cell
        // being left.
        var cell = ingredient.position.Value;
        if (_backItems.GetCauldronGuideIn(cell) is not { } guide)
        {
            Log.Error($"Can't move cauldron ingredient! No guide in position {cell}");
            ingredient.RemovePath();
            return;
        }
        var forward = cell + guide.cauldronGuide.Direction;
        // This call clears the cell ahead as well as telling whether a cauldron stands there.
        if (DestroyAllOnItsWay(forward))
        {
            // The path is not advanced here, because CollectIngredientSystem removes it on
            // arrival, whatever steps are left.
            ingredient.MoveTo(forward, settings.IngredientCollectTicks);
            _cellStates.OccupyDelayed(cell, settings.IngredientCollectTicks + 1);
        }
        else
        {
            ingredient.ReplacePath(length, step);
            // The first and last steps of a longer walk take a different time, matching the curves
            // chosen in CauldronIngredientView. With length 4 these are steps 1 and 4; a single
            // step keeps the plain time.
            bool isSlow = length >= 2 && (step == 1 || step == length);
            ingredient.MoveTo(forward, settings.IngredientMoveTicks * (isSlow ? settings.IngredientNonLinearMovementFactor : 1));
        }
        SpawnBackGem(cell);
        // A guide serves once. The ingredient has already read its direction, and nobody can walk
        // through this cell again.
        guide.isDestroyed = true;
    }

    /// <summary>
    /// The gem carries Moving for the destroy time, though it is created right in its cell.
    /// </summary>
    private void SpawnBackGem(IntVector2 cell) =>
        _items.CreateGem(cell, _board.board.GetRandomColor(random)).AddMoving(ComponentExtensions.TickIn(settings.DestroyTicks));

    /// <returns>Whether a cauldron is there.</returns>
    private bool DestroyAllOnItsWay(IntVector2 cell)
    {
        foreach (var cover in _frontItems.GetItemsIn(cell))
        {
            if (cover.hasDestroying || cover.isMrSpirit)
                continue;
            // A cover with lives loses all of them at once, however many it has; one without lives
            // is destroyed directly.
            if (cover.hasLives)
                cover.ReplaceLives(0);
            else
                cover.StartDestroy(settings.DestroyTicks);
        }
        TryDestroyGolemAt(cell);
        // Has to return before the item is destroyed below, since the cauldron part is itself an
        // item in this cell.
        if (_items.GetCauldronIn(cell) is not null)
            return true;
        if (_items.GetItemIn(cell) is { hasDestroying: false } item)
            DestroyItem(item, cell);
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            // The guide ahead must stay: the next step reads its direction from there.
            if (ground.hasCauldronGuide)
                continue;
            if (ground.hasLives)
                ground.ReplaceLives(0);
            else
                ground.isDestroyed = true;
        }
        _cellStates.GetPermanentOccupation(cell)?.isDestroyed = true;
        return false;
    }

    private void TryDestroyGolemAt(IntVector2 cell)
    {
        // An amethyst can cover cells other than its own position, so the whole group is searched
        // by covered cells. The first match ends the search.
        foreach (var amethyst in _amethysts)
        {
            if (amethyst.hasDestroying || !amethyst.CoveredPositions().Contains(cell))
                continue;
            amethyst.StartDestroy(settings.DestroyTicks);
            return;
        }
    }

    private void DestroyItem(ItemsEntity item, IntVector2 cell)
    {
        // The ice is a separate entity linked by id, so it has to lose its lives along with the
        // item.
        if (item.hasIced)
            _itemStates.GetEntitiesWithIced(item.iced.Id).First?.ReplaceLives(0);
        item.isBook = false;
        // The delay is turned into whole ticks and the fraction is dropped: at 25 ticks a second,
        // 7.5 becomes 7.
        if (item.IsRainbow)
            _reactions.CreateRainbowSpread(cell, SpreadTarget.RandomGem, BoosterType.Undefined).StartDelay((int)(settings.TickRate * RainbowDelay));
        item.StartDestroy(settings.DestroyTicks);
    }
}
