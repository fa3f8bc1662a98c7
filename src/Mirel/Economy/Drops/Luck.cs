namespace Mirel.Economy;

/// <summary>Where all chances of the economy are drawn.</summary>
public static class Luck
{
    public static Random Source { get; set; } = Random.Shared;

    public static bool Passes(float chance) => chance >= Source.NextSingle();

    /// <summary>Draws one of several by their weights.</summary>
    /// <returns>Its index; −1 when there are none.</returns>
    public static int Draw<T>(IReadOnlyList<T> entries, Func<T, float> getWeight)
    {
        double left = Source.NextDouble() * entries.Sum(entry => (double)getWeight(entry));
        for (int i = 0; i < entries.Count; i++)
        {
            left -= getWeight(entries[i]);
            if (left <= 0)
                return i;
        }
        return entries.Count - 1;
    }
}
