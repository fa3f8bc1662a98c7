namespace Match3.ECS.Systems;

/// <summary>Starts the swaps that are possible. Whether they hold is decided when the items have arrived.</summary>
public sealed class ItemsSwapSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.Swap.Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasSwap;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var request in entities)
        {
            var (source, target) = (request.position.Value, request.swap.TargetPosition);
            var (sourceItem, targetItem) = (_items.GetItemIn(source), _items.GetItemIn(target));
            if (sourceItem is not null && CanSwap(source, target, sourceItem, targetItem))
                DoSwap(source, target, sourceItem, targetItem, request.swap.Id);
            else
                request.Destroy();
        }
    }

    private bool CanSwap(IntVector2 sourcePosition, IntVector2 targetPosition, ItemsEntity sourceItem, ItemsEntity? targetItem) =>
        sourceItem.CanSwap()
        && (targetItem?.CanSwap() ?? !HasActiveStoningCell(targetPosition))
        && _board.IsPassableStep(sourcePosition, targetPosition)
        && !IsCellUnswappable(targetPosition);

    private bool HasActiveStoningCell(IntVector2 position)
    {
        foreach (var reaction in _reactions.GetEntitiesWithPosition(position))
        {
            if (reaction is { hasStoningCell: true, isEyeOff: false })
                return true;
        }
        return false;
    }

    private bool IsCellUnswappable(IntVector2 targetPosition) =>
        !_board.CanHoldElement(targetPosition) || _board.IsPassThroughCell(targetPosition) || _cellStates.IsOccupied(targetPosition);

    private void DoSwap(IntVector2 sourcePosition, IntVector2 targetPosition, ItemsEntity sourceItem, ItemsEntity? targetItem, int swapId)
    {
        SetSwapping(sourceItem, targetPosition, swapId, isDominant: true);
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
        item.isSwappingDominant = isDominant;
    }
}
