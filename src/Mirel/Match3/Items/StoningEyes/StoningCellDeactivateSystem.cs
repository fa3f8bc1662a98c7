namespace Match3.ECS.Systems;

/// <summary>Lifts the stone from what lies in a cell that an eye no longer looks at.</summary>
public sealed class StoningCellDeactivateSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.EyeOff).Added(),
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasStoningCell && (entity.isEyeOff || entity.isDestroyed);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var cell in entities)
        {
            if (cell.isHandled)
                TryUnstoneMidItemAt(cell);
            TryUnstoneBackItemsAt(cell.position.Value);
        }
    }

    private void TryUnstoneMidItemAt(ReactionsEntity cell)
    {
        if (_items.GetItemIn(cell.position.Value) is not { hasStoned: true } item)
            return;
        item.DecreaseStoning();
        // Lets matches of what is free again begin before anybody else has a turn.
        _reactions.CreateBusy(item.position.Value, 1);
        cell.isHandled = false;
    }

    /// <summary>What other eyes hold stays stone, also when this one was closed all along.</summary>
    private void TryUnstoneBackItemsAt(IntVector2 cell)
    {
        int eyes = CountEyesOn(cell);
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            while (ground is { isSludge: true, hasStoned: true } && ground.stoned.Value > eyes)
                ground.DecreaseStoning();
        }
    }

    private int CountEyesOn(IntVector2 cell)
    {
        int count = 0;
        foreach (var reaction in _reactions.GetEntitiesWithPosition(cell))
        {
            if (reaction is { hasStoningCell: true, isEyeOff: false, isDestroyed: false })
                count++;
        }
        return count;
    }
}
