namespace Match3.ECS.Spawn;

/// <summary>Chooses the colours of new gate keys: only those that the gates still need.</summary>
public sealed class RandomGateKeySpawner(Contexts contexts, IRandomProvider random)
{
    private static readonly Matcher<ItemsEntity> LiveKey =
        ItemsMatcher.AllOf(ItemsMatcher.GateKey, ItemsMatcher.Color).NoneOf(ItemsMatcher.Destroying, ItemsMatcher.Destroyed);

    private static readonly Matcher<FrontItemsEntity> LockedGate =
        FrontItemsMatcher.AllOf(FrontItemsMatcher.GateMainPart, FrontItemsMatcher.Gates, FrontItemsMatcher.Lives)
            .NoneOf(FrontItemsMatcher.Destroying, FrontItemsMatcher.Destroyed);

    private readonly BoardContext _board = contexts.board;
    private readonly Group<ItemsEntity> _gateKeys = contexts.items.GetGroup(LiveKey);
    private readonly Group<FrontItemsEntity> _gatesMainParts = contexts.frontItems.GetGroup(LockedGate);

    /// <summary>Whether a key of the level has its colour drawn when the board is filled.</summary>
    public static bool IsRandomKey(int index) => index < 1;

    /// <summary>Null, and nothing drawn, when the keys on the board are enough for all locks of the allowed colours.</summary>
    public ElementColor? GetSpawnColor(IReadOnlyCollection<ElementColor>? ignoreColors = null)
    {
        var colors = GetAvailableSpawnColors();
        if (ignoreColors is not null)
            colors.RemoveAll(ignoreColors.Contains);
        return colors.Count == 0 ? null : GetRandomColor(colors);
    }

    private List<ElementColor> GetAvailableSpawnColors()
    {
        var locks = new Dictionary<ElementColor, int>();
        foreach (var gate in _gatesMainParts)
            locks[gate.gates.Color] = locks.GetValueOrDefault(gate.gates.Color) + gate.lives.Value;
        return [.. locks.Where(color => GetKeysCountByColor(color.Key) < color.Value).Select(color => color.Key)];
    }

    private int GetKeysCountByColor(ElementColor color)
    {
        int count = 0;
        foreach (var key in _gateKeys)
            count += key.color.Value == color ? 1 : 0;
        return count;
    }

    private ElementColor GetRandomColor(List<ElementColor> colors)
    {
        colors.Sort();
        return colors[GetCumulativeWeights(colors).GetNearIndex(random)];
    }

    /// <summary>A colour without weight doesn't take part in the sum.</summary>
    private int[] GetCumulativeWeights(List<ElementColor> colors)
    {
        int sum = 0;
        return [.. colors.Select(GetWeight).Select(weight => weight < 1 ? 0 : sum += weight)];
    }

    /// <summary>The weights run beside the colours in play.</summary>
    private int GetWeight(ElementColor color)
    {
        var sums = _board.board.GateKeyCumulativeWeights;
        int index = Array.IndexOf(_board.board.SpawnColors, color);
        return index < 0 ? 0 : index == 0 ? sums[0] : sums[index] - sums[index - 1];
    }
}
