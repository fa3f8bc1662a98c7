/*
 * Writes one swap step for each swap id among the items that have just begun swapping. The id
 * leads to the swap reaction, which supplies the start and target cells; the current tick is added
 * and a save is requested.
 */
namespace Match3.ECS.Systems;

/// <summary>Records each swap that has begun. The way back after one without a match is none.</summary>
public sealed class RecordSwapsSystem(Contexts contexts, IPersistenceProvider persistence) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly StateContext _state = contexts.state;
    private readonly RecordingContext _recording = contexts.recording;
    private readonly Group<ReactionsEntity> _swaps = contexts.reactions.GetGroup(ReactionsMatcher.Swap);

    /// <summary>Both items of a swap carry its id.</summary>
    private readonly HashSet<int> _recorded = [];

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.Swapping.Added());

    protected override bool Filter(ItemsEntity entity) => entity.hasSwapping;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            int id = item.swapping.SwapId;
            // When both items of swap 7 arrive together, the first adds 7 and records it; for the
            // second Add returns false.
            if (_recorded.Add(id) && Find(id) is { } swap)
            {
                _recording.CreateRecordEntity(_state.tick.Current, swap.position.Value).AddRecordSwap(swap.swap.TargetPosition);
                persistence.UpdateRecord(_recording);
            }
        }
        // Ids are remembered only within one batch.
        _recorded.Clear();
    }

    private ReactionsEntity? Find(int id)
    {
        foreach (var swap in _swaps)
        {
            if (swap.swap.Id == id)
                return swap;
        }
        // Without a reaction of this id the caller records nothing.
        return null;
    }
}
