namespace Match3.ECS.Systems;

/// <summary>Carries all that lies on conveyors one piece on, everything at once.</summary>
public sealed class ProcessConveyorsSystem(Contexts contexts, M3Settings settings) : AfterCalmSystem(contexts, CalmWaiter.Conveyor)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly InputContext _input = contexts.input;
    private readonly Group<BackItemsEntity> _conveyors = contexts.backItems.GetGroup(BackItemsMatcher.Conveyor);
    private readonly Dictionary<ItemsEntity, IntVector2> _movingItems = [];
    private readonly Dictionary<FrontItemsEntity, IntVector2> _movingFrontItems = [];
    private readonly Dictionary<CellStatesEntity, IntVector2> _movingCellStates = [];

    /// <summary>Boosters that are still on their way to a gem follow it.</summary>
    private readonly Dictionary<ReactionsEntity, IntVector2> _movingInjections = [];

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _input.Unblock(InputBlocker.Conveyor);
        _movingItems.Clear();
        _movingFrontItems.Clear();
        _movingCellStates.Clear();
        _movingInjections.Clear();
        ProcessConveyors();
    }

    private void ProcessConveyors()
    {
        foreach (var conveyor in _conveyors)
            Load(conveyor);
        foreach (var (item, target) in _movingItems)
        {
            item.MoveTo(target, settings.ConveyorMoveTicks);
            item.isMovingByConveyor = true;
        }
        foreach (var (cover, target) in _movingFrontItems)
        {
            cover.MoveTo(target, settings.ConveyorMoveTicks);
            cover.isMovingByConveyor = true;
        }
        foreach (var (occupation, target) in _movingCellStates)
            occupation.ReplacePosition(target);
        foreach (var (injection, target) in _movingInjections)
            injection.ReplacePosition(target);
        BoardSounds.Play(M3SoundEnum.ConveyorMove);
    }

    private void Load(BackItemsEntity conveyor)
    {
        var cell = conveyor.position.Value;
        var (target, step) = (conveyor.conveyor.TargetPoint, conveyor.conveyor.StepDirection);
        IntVector2? leap = target == cell + step ? null : StepAt(target) ?? step;
        if (_items.GetItemIn(cell) is { } item)
        {
            _movingItems.Add(item, target);
            Prepare(item, cell, step, leap);
        }
        foreach (var cover in _frontItems.GetItemsIn(cell))
        {
            _movingFrontItems.Add(cover, target);
            Prepare(cover, cell, step, leap);
        }
        if (_cellStates.GetPermanentOccupation(cell) is { } occupation)
            _movingCellStates.Add(occupation, target);
        foreach (var reaction in _reactions.GetEntitiesWithPosition(cell))
        {
            if (reaction.hasBoosterInjection)
                _movingInjections.Add(reaction, target);
        }
    }

    /// <param name="leap">Where it goes on beyond a gap in the loop; null when there is none.</param>
    private static void Prepare(IMovableItem item, IntVector2 cell, IntVector2 step, IntVector2? leap)
    {
        item.ReplacePreviousPosition(cell);
        if (leap is { } outStep)
            item.ReplaceTeleporting((Direction4)step, (Direction4)outStep);
    }

    private IntVector2? StepAt(IntVector2 cell)
    {
        foreach (var other in _backItems.GetItemsIn(cell))
        {
            if (other.hasConveyor)
                return other.conveyor.StepDirection;
        }
        return null;
    }
}
