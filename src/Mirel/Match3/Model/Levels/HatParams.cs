
namespace Match3;

/// <summary>What a hat lets go, and how often.</summary>
public sealed class HatParams
{
    public enum Drop
    {
        Unknown = 0,
        Gem = 1,
        Coin = 2,
        Coin1 = 3,
        Coin2 = 4,
        Coin3 = 5,
        Bomb = 6,
        Rocket = 7,
        Frog = 8,
        Rainbow = 9,
        Bomb_Empty = 10,
        Rocket_Empty = 11,
        Frog_Empty = 12,
        Rainbow_Empty = 13,
        Ice = 14,
        Ice1 = 15,
        Ice2 = 16,
        Barrel = 17,
        Barrel1 = 18,
        Barrel2 = 19,
        Barrel3 = 20,
    }

    private readonly OrderedDictionary<Drop, int> _dropWeights = [];
    private readonly int _summaryWeight;

    private HatParams(string param)
    {
        foreach (var piece in param.Replace(" ", "").Split(','))
        {
            var parts = piece.Split(':');
            if (Enum.TryParse<Drop>(parts[0], ignoreCase: true, out var drop) && Enum.IsDefined(drop)
                && LevelText.NumberOrNull(parts.ElementAtOrDefault(1)) is { } weight
                && _dropWeights.TryAdd(drop, weight))
                _summaryWeight += weight;
            else
                Log.Error($"Can't parse hat param: '{param}'");
        }
    }

    /// <summary>Reads "gem:10,coin1:5"; null when the level gives the hat nothing.</summary>
    public static HatParams? Get(string? param) => string.IsNullOrEmpty(param) ? null : new HatParams(param);

    public IEnumerable<Drop> GetAvailableDrop() => _dropWeights.Keys;

    public Drop GetRandomDrop(IRandomProvider random)
    {
        var left = random.Next(0, _summaryWeight);
        foreach (var (drop, weight) in _dropWeights)
        {
            if (left < weight)
                return drop;
            left -= weight;
        }
        return Drop.Unknown;
    }
}
