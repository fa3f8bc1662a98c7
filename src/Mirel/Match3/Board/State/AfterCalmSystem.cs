namespace Match3.ECS.Systems;

/// <summary>Runs when the board has come to rest and it is this waiter's turn.</summary>
public abstract class AfterCalmSystem(Contexts contexts, CalmWaiter waiter) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    protected sealed override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Calmed.Added());

    protected sealed override bool Filter(StateEntity entity) => entity.hasCalmed && entity.calmed.Waiter == waiter;
}
