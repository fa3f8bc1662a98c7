using Match3.ECS.Components.State;
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Counts the coins that the player gets: in bonus time also for boosters, during play only where the level says so.</summary>
public sealed class CollectCoinsSystem(Contexts contexts, LevelRunParams runParams) : SafeReactiveSystem<ItemsEntity>(contexts.items), IInitializeSystem
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.CoinCollectedListener);

    public void Initialize() => _state.SetCollectedCoins(0);

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.Destroyed).AnyOf(ItemsMatcher.Coin, ItemsMatcher.Booster).Added());

    protected override bool Filter(ItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        if (!_state.hasBonusTime)
        {
            if (runParams.CollectCoinsAtGametime)
                CollectDuringPlay(entities);
            return;
        }
        if (_state.bonusTime.Phase is not (BonusTimePhase.ExplodeFrogs or BonusTimePhase.ExplodeBoosters or BonusTimePhase.WaitExplosions))
            return;
        foreach (var item in entities)
        {
            int amount = item.IsBomb || item.IsFrog ? 2 : 1;
            _state.ReplaceCollectedCoins(_state.collectedCoins.Count + amount);
            Notify(amount, item);
        }
    }

    private void CollectDuringPlay(List<ItemsEntity> items)
    {
        int count = items.Count(static item => item.isCoin);
        if (count == 0)
            return;
        _state.ReplaceCollectedCoins(_state.collectedCoins.Count + count);
        foreach (var item in items)
        {
            if (item.isCoin)
                Notify(1, item);
        }
    }

    private void Notify(int amount, ItemsEntity item)
    {
        _listeners.Tell<ICoinCollectedListener>(listener => listener.OnCoinCollected(amount, item.position.Value));
    }
}
