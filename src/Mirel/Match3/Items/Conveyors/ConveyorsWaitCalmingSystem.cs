using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>After each move the conveyors wait for the board to come to rest.</summary>
public sealed class ConveyorsWaitCalmingSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<BackItemsEntity> _conveyors = contexts.backItems.GetGroup(BackItemsMatcher.Conveyor);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.PlayerMadeMove.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_conveyors.Count == 0 || _state.HaveCalmObserver(CalmWaiter.Conveyor))
            return;
        _state.WaitCalmingFor(CalmWaiter.Conveyor);
        _input.Block(InputBlocker.Conveyor);
    }
}
