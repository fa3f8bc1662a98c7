/*
 * Lifts the rainbow input block when a rainbow spread or double-rainbow burst is destroyed and no
 * other is still at work. BurstDoubleRainbowSystem and RainbowSpreadSystem set that block.
 */
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>The board listens again when the last rainbow is done.</summary>
public sealed class RainbowUnblockInputSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly InputContext _input = contexts.input;
    /// <summary>
    /// Matchers can't see a burst's type, so this group holds other bursts too, and IsRainbow sorts
    /// them out.
    /// </summary>
    private readonly Group<ReactionsEntity> _working = contexts.reactions.GetGroup(ReactionsMatcher.AllOf(ReactionsMatcher.Destroying)
        .AnyOf(ReactionsMatcher.Burst, ReactionsMatcher.RainbowSpread).NoneOf(ReactionsMatcher.Destroyed));

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.AllOf(ReactionsMatcher.Burst, ReactionsMatcher.Destroyed).Added(),
        ReactionsMatcher.AllOf(ReactionsMatcher.RainbowSpread, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => IsRainbow(entity);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        // With two rainbows running, the end of the first changes nothing, because the second is
        // still in the group.
        if (!_working.Any(IsRainbow) && _input.IsBlockedBy(InputBlocker.Rainbow))
            _input.Unblock(InputBlocker.Rainbow);
    }

    private static bool IsRainbow(ReactionsEntity reaction) =>
        reaction.hasRainbowSpread || reaction is { hasBurst: true, burst.Type: BurstType.DoubleRainbow };
}
