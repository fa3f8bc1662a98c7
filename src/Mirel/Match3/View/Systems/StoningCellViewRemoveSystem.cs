namespace Match3.ECS.Systems;

/// <summary>Takes the mark from cells that no eye looks at any more.</summary>
public sealed class StoningCellViewRemoveSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions), ITearDownSystem
{
    private readonly Group<ReactionsEntity> _shownCells = contexts.reactions
        .GetGroup(ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.View));

    public void TearDown()
    {
        foreach (var cell in _shownCells)
            cell.DestroyView();
    }

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.EyeOff).Added(),
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasStoningCell: true, hasView: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var cell in entities)
            cell.DestroyView();
    }
}
