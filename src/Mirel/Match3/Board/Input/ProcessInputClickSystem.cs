/*
 * Turns clicks into wand uses, selections or swap requests. SafeExecute consumes each click and
 * drops it while input is blocked. With the wand selected the cell goes to CreateWandUse,
 * otherwise to SelectOrSwap, which keeps its memory between taps in the items' isSelected flag.
 */
namespace Match3.ECS.Systems.Input;

/// <summary>Taps: two neighbours one after the other swap; with the wand in hand a tap uses it.</summary>
public sealed class ProcessInputClickSystem(Contexts contexts) : SafeReactiveSystem<InputEntity>(contexts.input)
{
    private readonly InputContext _input = contexts.input;
    private readonly StateContext _state = contexts.state;
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly Group<ItemsEntity> _selected = contexts.items.GetGroup(ItemsMatcher.Selected);

    protected override Collector<InputEntity> GetTrigger(Context<InputEntity> context) => context.CreateCollector(InputMatcher.Click.Added());

    protected override bool Filter(InputEntity entity) => entity.isClick;

    protected override void SafeExecute(List<InputEntity> entities)
    {
        foreach (var click in entities)
        {
            // The cell is read before the click is destroyed. Destroying comes ahead of the block
            // check, so a refused click does not linger.
            var cell = click.position.Value;
            click.Destroy();
            if (_input.IsBlocked())
                continue;
            if (_state.isWandSelected)
                _reactions.CreateWandUse(cell);
            else
                SelectOrSwap(cell);
        }
    }

    private void SelectOrSwap(IntVector2 cell)
    {
        // A tap on an empty cell or an unselectable item leaves the earlier selection as it was.
        if (_items.GetItemIn(cell) is not { } item || !item.CanSelect())
            return;
        // Relies on at most one item being selected.
        var selected = _selected.GetSingleEntity();
        if (selected is not null)
        {
            selected.isSelected = false;
            if (selected.position.Value.IsNearSide(cell))
            {
                _reactions.CreateSwap(selected.position.Value, cell);
                return;
            }
        }
        // A tap on a distant item moves the selection there. A second tap on the selected item
        // only deselects it, as its flag was cleared above.
        if (item != selected)
            item.isSelected = true;
    }
}
