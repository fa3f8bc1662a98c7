/*
 * Turns each drag into a swap request from its cell to the cell one Direction further, unless
 * input is blocked or the wand is selected.
 */
namespace Match3.ECS.Systems.Input;

/// <summary>A drag asks for a swap with the neighbour in its direction.</summary>
public sealed class ProcessInputDragSystem(Contexts contexts) : SafeReactiveSystem<InputEntity>(contexts.input)
{
    private readonly InputContext _input = contexts.input;
    private readonly StateContext _state = contexts.state;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<InputEntity> GetTrigger(Context<InputEntity> context) => context.CreateCollector(InputMatcher.Drag.Added());

    protected override bool Filter(InputEntity entity) => entity.hasDrag;

    protected override void SafeExecute(List<InputEntity> entities)
    {
        bool isRefused = _input.IsBlocked() || _state.isWandSelected;
        foreach (var drag in entities)
        {
            // A drag at (3, 3) with direction (1, 0) asks for (4, 3). Whether that swap is
            // possible is left to ItemsSwapSystem.
            if (!isRefused)
                _reactions.CreateSwap(drag.position.Value, drag.position.Value + drag.drag.Direction);
            // Refused drags are destroyed too, so they cannot take effect once the block ends.
            drag.Destroy();
        }
    }
}
