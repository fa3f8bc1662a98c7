namespace Match3.ECS;

/// <summary>The same seed gives the same numbers on every machine.</summary>
public sealed class RandomProvider : IRandomProvider
{
    private readonly int _startSeed;
    private Random _random = null!;

    public RandomProvider(int startSeed)
    {
        _startSeed = startSeed;
        Reset();
    }

    public void Reset() => _random = new Random(_startSeed);

    public int Next(int minValue, int maxValue) => maxValue - minValue < 2 ? minValue : _random.Next(minValue, maxValue);
}
