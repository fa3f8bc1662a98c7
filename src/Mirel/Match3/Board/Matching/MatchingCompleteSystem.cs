namespace Match3.ECS.Systems;

/// <summary>Completes a match once none of its cells waits any more.</summary>
public sealed class MatchingCompleteSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly ItemsContext _items = contexts.items;
    private readonly HashSet<int> _processedMatches = [];

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.MatchCell.Added(), ReactionsMatcher.AllOf(ReactionsMatcher.MatchCell, ReactionsMatcher.WaitItemArrive).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasMatchCell: true, isWaitItemArrive: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var cell in entities)
        {
            int id = cell.matchCell.MatchId;
            if (_processedMatches.Contains(id) || _reactions.GetEntitiesWithMatch(id).First is not { } match)
                continue;
            TryRefreshMatchPosition(match, cell.position.Value);
            ProcessMatch(match);
            _processedMatches.Add(id);
        }
        _processedMatches.Clear();
    }

    /// <summary>A booster appears where the last item has arrived.</summary>
    private void TryRefreshMatchPosition(ReactionsEntity match, IntVector2 cellPos)
    {
        if (match.isWaitItemArrive && _items.GetItemIn(cellPos) is { isRebornToBoosterDisabled: false })
            match.ReplacePosition(cellPos);
    }

    private void ProcessMatch(ReactionsEntity match)
    {
        var cells = _reactions.GetEntitiesWithMatchCell(match.match.Id);
        foreach (var cell in cells)
        {
            if (cell.isWaitItemArrive)
                return;
        }
        foreach (var cell in cells)
            cell.isDestroyed = true;
        match.StartDestroy(match.hasBoosterSpawn ? settings.DestroyTicks : 0);
    }
}
