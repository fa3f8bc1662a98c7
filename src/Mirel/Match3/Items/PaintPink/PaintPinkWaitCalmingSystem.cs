using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>After each move the paint waits for the board to come to rest.</summary>
public sealed class PaintPinkWaitCalmingSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;
    private readonly Group<BoardEntity> _paintedCells = contexts.board.GetGroup(BoardMatcher.PaintPink);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.PlayerMadeMove.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_paintedCells.Count == 0 || _state.HaveCalmObserver(CalmWaiter.PaintPink))
            return;
        _state.WaitCalmingFor(CalmWaiter.PaintPink);
        _input.Block(InputBlocker.PaintPink);
    }
}
