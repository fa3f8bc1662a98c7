namespace Match3.ECS.Systems;

/// <summary>Counts the ticks. All that lasts on the board is measured by them.</summary>
public sealed class TickUpdateSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    private readonly StateContext _state = contexts.state;

    public void Initialize() => _state.SetTick(0);

    public void Execute() => _state.ReplaceTick(_state.tick.Current + 1);
}
