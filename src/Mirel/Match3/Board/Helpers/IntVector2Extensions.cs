namespace Match3.ECS.Extensions;

public static class IntVector2Extensions
{
    /// <summary>Right, below, left, above; also those outside the board.</summary>
    public static IEnumerable<IntVector2> SidePositions(this IntVector2 position)
    {
        foreach (var direction in IntVector2.SideDirections)
            yield return position + direction;
    }

    /// <summary>The cells of an area, from its lower left one column by column upwards.</summary>
    public static IEnumerable<IntVector2> CellsUpFrom(this IntVector2 lowerLeft, IntVector2 size)
    {
        for (int dx = 0; dx < size.x; dx++)
        {
            for (int dy = 0; dy < size.y; dy++)
                yield return new(lowerLeft.x + dx, lowerLeft.y - dy);
        }
    }

    public static bool IsNearSide(this IntVector2 here, IntVector2 there) =>
        Math.Abs(here.x - there.x) + Math.Abs(here.y - there.y) == 1;
}
