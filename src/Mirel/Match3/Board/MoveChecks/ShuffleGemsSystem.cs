namespace Match3.ECS.Systems;

/// <summary>Gives the gems new colours when no move is left.</summary>
public sealed class ShuffleGemsSystem(Contexts contexts, IRandomProvider random, FallingModel falling, IViewStore views)
    : SafeReactiveSystem<StateEntity>(contexts.state), IInitializeSystem
{
    private const int SHUFFLE_ATTEMPTS = 21;

    private readonly StateContext _state = contexts.state;
    private readonly BoardShuffler _shuffler = new(contexts, random, falling);
    private readonly Group<ItemsEntity> _gems = contexts.items.GetGroup(ItemsMatcher.AllOf(ItemsMatcher.Gem)
        .NoneOf(ItemsMatcher.SwapBlocked, ItemsMatcher.FallBlocked, ItemsMatcher.Locked, ItemsMatcher.Iced));

    public void Initialize() => _shuffler.TargetFinder.Initialize();

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.AllOf(StateMatcher.MoveAvailability, StateMatcher.Delay).Removed());

    protected override bool Filter(StateEntity entity) =>
        !_state.hasBonusTime && !_state.isGameComplete
        && entity is { hasMoveAvailability: true, hasDelay: false, moveAvailability.State: MoveCheckState.NeedShuffle };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _shuffler.TargetFinder.PrepareCaches();
        _state.ReplaceMoveAvailability(TryShuffle() || MovesChecker.CanActivateBooster() ? MoveCheckState.Found : MoveCheckState.DeadEnd);
        _shuffler.TargetFinder.ClearCaches();
    }

    private bool TryShuffle()
    {
        var gems = _gems.GetEntities();
        foreach (var gem in gems)
            ReleaseView(gem);
        var colorsWithCount = new Dictionary<ElementColor, int>();
        foreach (var gem in gems)
            colorsWithCount[gem.color.Value] = colorsWithCount.GetValueOrDefault(gem.color.Value) + 1;

        bool found = false;
        for (int i = 0; i < SHUFFLE_ATTEMPTS; i++)
        {
            bool isShuffled = _shuffler.TryShuffleGems(gems, new(colorsWithCount));
            found = MovesChecker.CheckMoveAvailableComplete();
            if (isShuffled && found)
                return true;
        }
        return found;
    }

    /// <summary>The gem gets a new view in its new colour.</summary>
    private void ReleaseView(ItemsEntity gem)
    {
        if (!gem.hasView)
            return;
        var view = gem.view.SceneObject.Alive();
        gem.RemoveView();
        if (view is null)
            return;
        Tween.Cancel(view);
        views.TryStoreView(view);
        view.Get<IEntityView>()?.DisconnectEntity();
    }
}
