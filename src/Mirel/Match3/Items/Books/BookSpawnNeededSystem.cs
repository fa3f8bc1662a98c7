namespace Match3.ECS.Systems;

/// <summary>Asks for another book after a move, while those on the board are not enough for the target.</summary>
public sealed class BookSpawnNeededSystem(Contexts contexts) : AfterMoveSystem(contexts), IInitializeSystem
{
    private readonly StateContext _state = contexts.state;
    private readonly BoardContext _board = contexts.board;
    private readonly Group<ItemsEntity> _books = contexts.items.GetGroup(ItemsMatcher.AllOf(ItemsMatcher.Book).NoneOf(ItemsMatcher.Destroyed));
    private StateEntity[] _targets = [];

    public void Initialize() =>
        _targets = [.. _state.GetEntities(StateMatcher.Target).Where(static target => target.target.ComponentTypeIndex == ItemsComponentsLookup.Book)];

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (Array.Exists(_targets, target => target.counter.Value + _books.Count < target.target.TargetAmount))
            _state.isBookSpawnNeeded = _books.Count < _board.board.MaxBooksSimultaneously;
    }
}
