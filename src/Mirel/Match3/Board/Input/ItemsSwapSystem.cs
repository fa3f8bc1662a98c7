/*
 * Turns a new swap request into moving items, or destroys it when CanSwap refuses. DoSwap sends
 * each item towards the other's cell, and SetSwapping blocks it and gives it the request's id. An
 * accepted request stays alive, since ItemsSwapBackSystem and CompleteSwapOnItemLockedSystem look
 * it up by that id.
 */
namespace Match3.ECS.Systems;

/// <summary>Starts the swaps that are possible. Whether they hold is decided when the items have arrived.</summary>
public sealed class ItemsSwapSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.Swap.Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasSwap;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var request in entities)
        {
            var (source, target) = (request.position.Value, request.swap.TargetPosition);
            // The source must hold an item once CanSwap agrees, while the target may be empty. An
            // earlier request of the same batch has already blocked its items by now.
            if (_contexts.CanSwap(source, target))
                DoSwap(source, target, _items.GetItemIn(source)!, _items.GetItemIn(target), request.swap.Id);
            else
                request.Destroy();
        }
    }

    private void DoSwap(IntVector2 sourcePosition, IntVector2 targetPosition, ItemsEntity sourceItem, ItemsEntity? targetItem, int swapId)
    {
        SetSwapping(sourceItem, targetPosition, swapId, isDominant: true);
        // With an empty target nothing moves into the source cell, so the cell is kept occupied
        // one tick longer than the move: 0.17 s at 60 ticks per second gives 10 ticks, hence 11.
        if (targetItem is not null)
            SetSwapping(targetItem, sourcePosition, swapId, isDominant: false);
        else
            _cellStates.OccupyDelayed(sourcePosition, settings.SwapTicks + 1);
        _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
    }

    private void SetSwapping(ItemsEntity item, IntVector2 position, int swapId, bool isDominant)
    {
        item.isSwapBlocked = true;
        item.isFallBlocked = true;
        item.MoveTo(position, settings.SwapTicks);
        item.ReplaceSwapping(swapId);
        // The source item starts as the dominant one; ItemsSwapBackSystem flips the flag on both
        // for the way back.
        item.isSwappingDominant = isDominant;
    }
}
