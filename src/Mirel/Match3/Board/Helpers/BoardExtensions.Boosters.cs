namespace Match3.ECS.Extensions;

public static partial class BoardExtensions
{
    /// <summary>
    /// The gem that a booster from outside replaces: one on the cells that the level keeps for them, or any other when none stands
    /// there, for the player has paid.
    /// </summary>
    public static ItemsEntity? GetGemForInjectedBooster(
        this BoardContext board, ItemsContext items, IRandomProvider random, IReadOnlyCollection<IntVector2> excludedCells)
    {
        ItemsEntity[] gems =
        [
            .. board.GetGroup(BoardMatcher.BoosterSpawner).Select(static point => point.position.Value).Except(excludedCells)
                .Select(items.GetItemIn).OfType<ItemsEntity>().Where(static item => item.isGem),
        ];
        return gems.Length > 0 ? gems.GetValue(random) : items.GetRandomFreeGem(random, excludedCells);
    }
}
