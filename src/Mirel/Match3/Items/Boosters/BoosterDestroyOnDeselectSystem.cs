namespace Match3.ECS.Systems;

/// <summary>A second tap on a selected booster sets it off.</summary>
public sealed class BoosterDestroyOnDeselectSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ItemsEntity> _selected = contexts.items.GetGroup(ItemsMatcher.Selected);
    private readonly Group<ReactionsEntity> _swaps = contexts.reactions.GetGroup(ReactionsMatcher.Swap);
    private readonly Collector<ReactionsEntity> _swapRequests = contexts.reactions.CreateCollector(ReactionsMatcher.Swap.Added());
    private bool _isSwapRequested;
    private bool _wasSwapRequested;

    /// <summary>Every request for a swap takes the selection away, a refused one too; that is no tap, in its tick or in the next.</summary>
    public override void Execute()
    {
        (_wasSwapRequested, _isSwapRequested) = (_isSwapRequested, _swapRequests.Count > 0);
        _swapRequests.Clear();
        base.Execute();
    }

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.Selected).Removed());

    protected override bool Filter(ItemsEntity entity) => entity.hasBooster;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        if (_selected.Count > 0 || _swaps.Count > 0 || _isSwapRequested || _wasSwapRequested)
            return;
        foreach (var booster in entities)
        {
            if (booster.isLocked || booster.hasDestroying || !booster.isDestroyable || booster.hasSwapping)
                continue;
            booster.StartDestroy(1);
            _state.CreatePlayerMove();
        }
    }
}
