/*
 * Turns a ready double-rainbow burst into one explosion for each cell that can hold an element.
 * The delay grows with the distance from the burst, so the blast runs outward in a ring.
 * BurstBombSystem supplies the trigger and the test for readiness, and Filter narrows them to this
 * burst type. The rainbow input block set at the end stays until RainbowUnblockInputSystem finds
 * no rainbow at work.
 */
using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Two rainbows clear the whole board, in a wave.</summary>
public sealed class BurstDoubleRainbowSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly BoardContext _board = contexts.board;
    private readonly InputContext _input = contexts.input;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => BurstBombSystem.CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) =>
        BurstBombSystem.IsReady(entity) && entity is { burst.Type: BurstType.DoubleRainbow, hasDestroying: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var burst in entities)
            BurstDoubleRainbow(burst);
    }

    private void BurstDoubleRainbow(ReactionsEntity burst)
    {
        int lastDelay = 0;
        foreach (var cell in _board.AllPositions)
        {
            if (!_board.CanHoldElement(cell))
                continue;
            var way = burst.position.Value - cell;
            int dx = way.x * settings.DoubleRainbowSpreadTicks, dy = way.y * settings.DoubleRainbowSpreadTicks;
            // With 3 spread ticks and a base delay of 10, a cell 3 columns and 4 rows away gets dx
            // 9 and dy 12, so 15 + 10 = 25. The cast cuts off fractions.
            int delay = (int)Math.Sqrt((dx * dx) + (dy * dy)) + settings.DoubleRainbowExplosionDelayTicks;
            _reactions.CreateExplosion(cell, delay, DestructionSource.Undefined);
            _items.ExplodeItemIn(cell, DestructionSource.Undefined);
            lastDelay = Math.Max(lastDelay, delay);
        }
        // The burst lasts as long as the latest explosion, which keeps input blocked until the
        // wave has reached the farthest cell.
        burst.StartDestroy(lastDelay);
        _input.Block(InputBlocker.Rainbow);
    }
}
