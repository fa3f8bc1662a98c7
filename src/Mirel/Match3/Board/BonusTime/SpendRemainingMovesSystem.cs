using Match3.ECS.Components.State;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Turns a coin into a booster for each move left, quicker and quicker.</summary>
public sealed class SpendRemainingMovesSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly ItemsContext _items = contexts.items;
    private readonly Group<ItemsEntity> _coins = contexts.items.GetGroup(ItemsMatcher.Coin);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.AllOf(StateMatcher.BonusTime, StateMatcher.Delay).Removed());

    protected override bool Filter(StateEntity entity) => entity is { hasBonusTime: true, hasDelay: false, bonusTime.Phase: BonusTimePhase.SpendMoves };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        var bonusTime = _state.bonusTimeEntity!;
        if (_state.moves.Count < 1)
        {
            _state.ReplaceBonusTime(BonusTimePhase.ExplodeFrogs);
            if (bonusTime.hasConvertMovesToBooster)
                bonusTime.RemoveConvertMovesToBooster();
            return;
        }
        ConvertMove();
        bonusTime.StartDelay(GetNextDelay(bonusTime));
    }

    private void ConvertMove()
    {
        var coins = _coins.GetEntities();
        if (coins.Length == 0)
        {
            _state.ReplaceMoves(0);
            return;
        }
        _items.RebornToRandomBoosterWithoutRainbow(coins.GetValue(random), random);
        _state.CreatePlayerMove();
    }

    private int GetNextDelay(StateEntity bonusTime)
    {
        long now = _state.tick.Current;
        if (!bonusTime.hasConvertMovesToBooster)
            bonusTime.AddConvertMovesToBooster(now);
        float seconds = (now - bonusTime.convertMovesToBooster.StartTick) / settings.TickRate;
        return (int)(settings.BonusTimeConvertMovesDelayTicks / ((settings.BonusTimeConvertMovesAcceleration * seconds) + 1));
    }
}
