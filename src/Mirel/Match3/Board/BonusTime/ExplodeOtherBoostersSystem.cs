using Match3.ECS.Components.Items;
using Match3.ECS.Components.State;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Sets off the other boosters, four a second.</summary>
public sealed class ExplodeOtherBoostersSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.AllOf(StateMatcher.BonusTime, StateMatcher.Delay).Removed());

    protected override bool Filter(StateEntity entity) => entity is { hasBonusTime: true, hasDelay: false, bonusTime.Phase: BonusTimePhase.ExplodeBoosters };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        var boosters = _items.GetEntities(ItemsMatcher.Booster);
        boosters.Shuffle(random);
        for (int i = 0; i < boosters.Length; i++)
        {
            var cell = boosters[i].position.Value;
            _reactions.CreateExplosion(cell, (i + 1) * settings.TickRate / 4, DestructionSource.Undefined);
            _items.ExplodeItemIn(cell, DestructionSource.Undefined);
        }
        _state.ReplaceBonusTime(BonusTimePhase.WaitExplosions);
    }
}
