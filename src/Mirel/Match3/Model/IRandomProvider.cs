namespace Match3;

/// <summary>The board's random numbers: the same seed gives the same game.</summary>
public interface IRandomProvider
{
    /// <summary>
    /// From <paramref name="minValue"/> up to, but without, <paramref name="maxValue"/>. A range of one value or none doesn't
    /// move the sequence on.
    /// </summary>
    int Next(int minValue, int maxValue);

    /// <summary>Starts the sequence again from its seed.</summary>
    void Reset();
}
