using Match3.ECS.Components.State;
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Goes on when the coins have fallen, or after a while in any case.</summary>
public sealed class WaitForCoinsFallSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.BonusTimeSpendingMovesListener);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(
        StateMatcher.AllOf(StateMatcher.BonusTime, StateMatcher.Delay).Removed(), StateMatcher.Calmed.Added());

    protected override bool Filter(StateEntity entity) => _state.IsBonusTimePhase(BonusTimePhase.CoinsFall)
        && (entity.hasCalmed ? entity.calmed.Waiter == CalmWaiter.BonusTimeCoinsFall : entity is { hasBonusTime: true, hasDelay: false });

    protected override void SafeExecute(List<StateEntity> entities)
    {
        var bonusTime = _state.bonusTimeEntity!;
        if (bonusTime.hasDelay)
            bonusTime.RemoveDelay();
        _state.ReplaceBonusTime(BonusTimePhase.SpendMoves);
        bonusTime.StartDelay(settings.BonusTimeAfterCoinsFallDelayTicks);
        _listeners.Tell<IBonusTimeSpendingMovesListener>(static listener => listener.OnBonusTimeSpendingMovesStarted());
    }
}
