using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>After each move the eyes wait for the board to come to rest.</summary>
public sealed class StoningEyesWaitCalmingSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<ItemsEntity> _eyes = contexts.items.GetGroup(ItemsMatcher.StoningEye);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.PlayerMadeMove.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_eyes.Count == 0 || _state.HaveCalmObserver(CalmWaiter.StoningEye))
            return;
        _state.WaitCalmingFor(CalmWaiter.StoningEye);
        _input.Block(InputBlocker.StoningEye);
    }
}
