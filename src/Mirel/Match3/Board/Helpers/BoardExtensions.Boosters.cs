namespace Match3.ECS.Extensions;

public static partial class BoardExtensions
{
    /// <summary>The gem that a booster from outside replaces: one on the cells that the level keeps for them, if it has such cells.</summary>
    public static ItemsEntity? GetGemForInjectedBooster(
        this BoardContext board, ItemsContext items, IRandomProvider random, IReadOnlyCollection<IntVector2> excludedCells)
    {
        var spawnPoints = board.GetGroup(BoardMatcher.BoosterSpawner);
        if (spawnPoints.Count == 0)
            return items.GetRandomFreeGem(random, excludedCells);
        ItemsEntity[] gems =
        [
            .. spawnPoints.Select(static point => point.position.Value).Except(excludedCells)
                .Select(items.GetItemIn).OfType<ItemsEntity>().Where(static item => item.isGem),
        ];
        return gems.Length == 0 ? null : gems.GetValue(random);
    }
}
