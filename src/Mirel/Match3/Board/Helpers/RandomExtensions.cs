namespace Match3.ECS.Extensions;

/// <summary>Ways of drawing. Replays depend on their exact number and order of draws.</summary>
public static class RandomExtensions
{
    public static T GetValue<T>(this IReadOnlyList<T> list, IRandomProvider random) => list[random.Next(0, list.Count)];

    public static void Shuffle<T>(this IList<T> source, IRandomProvider random)
    {
        for (int i = 0; i < source.Count; i++)
        {
            int j = random.Next(i, source.Count);
            (source[i], source[j]) = (source[j], source[i]);
        }
    }

    public static int GetNearIndex(this int[] cumulativeWeights, IRandomProvider random) =>
        cumulativeWeights.GetNearIndex(random.Next(0, cumulativeWeights[^1]));

    /// <summary>A weight that equals a running sum belongs to that sum's own entry, which favours the first one a little.</summary>
    public static int GetNearIndex(this int[] cumulativeWeights, int weight)
    {
        int low = 0, high = cumulativeWeights.Length - 1;
        while (low <= high)
        {
            int middle = low + (high - low) / 2;
            if (cumulativeWeights[middle] == weight)
                return middle;
            if (cumulativeWeights[middle] < weight)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return low;
    }
}
