namespace Match3.ECS.Systems;

/// <summary>Marks the cells that an eye looks at, up to the first one that hides its item.</summary>
public sealed class StoningCellsCreateSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BoardContext _board = contexts.board;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.StoningEye, ItemsMatcher.Position).Added(),
        ItemsMatcher.AllOf(ItemsMatcher.StoningEye, ItemsMatcher.NeedRefresh).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasStoningEye: true, isDestroyed: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var eye in entities)
            CreateStoningCells(eye);
    }

    private void CreateStoningCells(ItemsEntity eye)
    {
        var step = eye.stoningEye.Direction;
        for (var cell = eye.position.Value + step; CellCanBeStoned(cell); cell += step)
            _reactions.CreateStoningCell(cell, eye.stoningEye.Id).isEyeOff = eye.hasStunned;
    }

    private bool CellCanBeStoned(IntVector2 cell) => _board.CanHoldElement(cell) && !_frontItems.IsEyeBlocker(cell);
}
