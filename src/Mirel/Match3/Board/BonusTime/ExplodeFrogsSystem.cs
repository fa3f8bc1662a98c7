using Match3.ECS.Components.Items;
using Match3.ECS.Components.State;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Sets off all frogs, and gives them the time for their jumps.</summary>
public sealed class ExplodeFrogsSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly Group<ItemsEntity> _boosters = contexts.items.GetGroup(ItemsMatcher.Booster);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.BonusTime.Added());

    protected override bool Filter(StateEntity entity) => entity is { hasBonusTime: true, bonusTime.Phase: BonusTimePhase.ExplodeFrogs };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        int duration = 1;
        foreach (var booster in _boosters)
        {
            if (!booster.IsFrog)
                continue;
            _reactions.CreateExplosion(booster.position.Value, settings.TickRate / 4, DestructionSource.Undefined);
            _items.ExplodeItemIn(booster.position.Value, DestructionSource.Undefined);
            duration = settings.DestroyTicks + settings.FrogJump1stTotalTicks + settings.FrogJump2ndTotalTicks;
        }
        _state.ReplaceBonusTime(BonusTimePhase.ExplodeBoosters);
        _state.bonusTimeEntity!.StartDelay(duration);
    }
}
