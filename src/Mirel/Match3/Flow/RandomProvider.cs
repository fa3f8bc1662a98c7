namespace Match3.ECS;

/// <summary>The same seed gives the same numbers on every machine.</summary>
public class RandomProvider : IRandomProvider
{
    private readonly int _startSeed;
    private Random _random;

    public RandomProvider(int startSeed) => (_startSeed, _random) = (startSeed, new Random(startSeed));

    public virtual void Reset() => _random = new Random(_startSeed);

    public virtual int Next(int minValue, int maxValue) => maxValue - minValue < 2 ? minValue : _random.Next(minValue, maxValue);
}
