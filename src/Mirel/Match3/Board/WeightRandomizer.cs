/*
 * Keeps the entries beside the running sums of their weights, in the same order, so that an index
 * drawn from the sums is also the entry's index.
 */
namespace Match3.ECS;

/// <summary>Draws entries by weight without putting them back.</summary>
public sealed class WeightRandomizer<T>(IRandomProvider randomProvider) where T : notnull
{
    private readonly List<T> _objects = [];
    private int[] _cumulativeWeights = [];

    /// <summary>Replaces what is left. An empty map changes nothing.</summary>
    public void SetWeights(IReadOnlyDictionary<T, int> weights)
    {
        if (weights.Count == 0)
            return;
        _objects.Clear();
        _objects.AddRange(weights.Keys);
        Sum([.. weights.Values]);
    }

    public bool ContainsWeights() => _objects.Count > 0;

    /// <summary>
    /// An empty pool gives the default, which for a value type looks like an entry; ask
    /// ContainsWeights first.
    /// </summary>
    public T? Pop()
    {
        if (_objects.Count == 0)
            return default;
        int index = _cumulativeWeights.GetNearIndex(randomProvider);
        var popped = _objects[index];
        // Differences of neighbouring sums give the weights back: 2, 5, 9 becomes 2, 3, 4. Without
        // the middle entry the new sums are 2, 6.
        var weights = _cumulativeWeights.Select((sum, i) => i == 0 ? sum : sum - _cumulativeWeights[i - 1]).ToList();
        _objects.RemoveAt(index);
        weights.RemoveAt(index);
        Sum(weights);
        return popped;
    }

    private void Sum(List<int> weights)
    {
        int sum = 0;
        _cumulativeWeights = [.. weights.Select(weight => sum += weight)];
    }
}
