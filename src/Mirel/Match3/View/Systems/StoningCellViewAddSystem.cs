namespace Match3.ECS.Systems;

/// <summary>Marks the cells that open eyes look at.</summary>
public sealed class StoningCellViewAddSystem(Contexts contexts, M3ViewPrefabs viewPrefabs) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly SceneObject _itemsHolder = ViewFacade.Elements;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell).NoneOf(ReactionsMatcher.EyeOff).Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasStoningCell: true, hasView: false, isDestroyed: false, isEyeOff: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var cell in entities)
        {
            if (viewPrefabs.StoningCell.Alive()?.Copy(_itemsHolder) is not { } view)
                return;
            view.LocalPosition = ViewFacade.PositionToBoard(cell.position.Value);
            cell.AddView(view);
        }
    }
}
