namespace Match3.ECS.Systems;

/// <summary>Destroys the views of explosions, jumps and other passing events that are over.</summary>
public sealed class ReactionsViewRemoveSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions), ITearDownSystem
{
    private readonly Group<ReactionsEntity> _shown = contexts.reactions.GetGroup(ReactionsMatcher.View);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.View, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasView;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var reaction in entities)
            reaction.DestroyView();
    }

    public void TearDown()
    {
        foreach (var reaction in _shown)
            reaction.DestroyView();
    }
}
