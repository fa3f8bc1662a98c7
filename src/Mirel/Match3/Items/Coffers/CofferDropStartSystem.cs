/*
 * Turns a waiting coffer drop into a flying one when its first delay is gone, by starting a second
 * delay for the flight and setting IsStarted. CofferDropFinishSystem collects through the same
 * CollectReady and takes over when that delay ends too. The flag decides which of the two systems
 * accepts a drop.
 */
namespace Match3.ECS.Systems;

/// <summary>The coins leave the coffer when its lid is open.</summary>
public sealed class CofferDropStartSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => entity is { hasCofferDrop: true, hasDelay: false, cofferDrop.IsStarted: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var drop in entities)
        {
            // The delay comes before the flag, so the drop is at no time started and without a
            // delay, which would let it land at once.
            drop.StartDelay(settings.ChestDropFlyTicks);
            drop.ReplaceCofferDrop(drop.cofferDrop.SourcePosition, drop.cofferDrop.CoinLives, true);
        }
    }

    /// <summary>Drops whose delay is over.</summary>
    internal static Collector<ReactionsEntity> CollectReady(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.CofferDrop).NoneOf(ReactionsMatcher.Delay).Added());
}
