namespace Engine;

/// <summary>The drawing order as one number: layer (6 bits), order in layer (16), far before near (24), place in the tree (18).</summary>
public static class SortKey
{
    public const int StepsPerUnit = 1024;

    private const int MostPlaces = (1 << 18) - 1;

    public static ulong Of(int layer, int order, float z, int place)
    {
        ulong orderBits = (ulong)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        // Half the range lies behind 0, half before it.
        ulong nearness = (ulong)Math.Clamp((1 << 23) - (long)MathF.Round(z * StepsPerUnit), 0, (1 << 24) - 1);
        return (ulong)layer << 58 | orderBits << 42 | nearness << 18 | (uint)Math.Min(place, MostPlaces);
    }
}
