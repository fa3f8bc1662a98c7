using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>However a booster was destroyed, it counts for the level, and its effect begins on its cell.</summary>
public sealed class BoosterDestructionSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.Destroyed).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasPosition: true, hasBooster: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var booster in entities)
        {
            booster.MarkAsReadyToCollectBooster();
            var cell = booster.position.Value;
            switch (booster.booster.Type)
            {
                case BoosterType.Bomb:
                    _reactions.CreateBurst(cell, BurstType.Bomb);
                    break;
                case BoosterType.RocketRow:
                    _reactions.CreateBurst(cell, BurstType.RocketRow);
                    break;
                case BoosterType.RocketColumn:
                    _reactions.CreateBurst(cell, BurstType.RocketColumn);
                    break;
                case BoosterType.Frog:
                    _reactions.CreateFrogJump(cell);
                    break;
                default:
                    continue;
            }
            _cellStates.OccupyDelayed(cell, settings.DestroyTicks);
        }
    }
}
