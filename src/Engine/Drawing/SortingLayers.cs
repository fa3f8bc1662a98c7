namespace Engine;

/// <summary>Named levels of depth: all of a later one lies over all of an earlier one. What names none is in "Default".</summary>
public static class SortingLayers
{
    public const int Most = 64;

    private static readonly List<string> Names = ["Default"];

    /// <summary>By number of the layer, which never changes.</summary>
    private static readonly int[] Ranks = new int[Most];

    /// <summary>Fixes the order, from the back to the front. Layers that are not named here lie in front.</summary>
    public static void Set(params ReadOnlySpan<string> backToFront)
    {
        foreach (string name in backToFront)
            Of(name);
        int rank = 0;
        foreach (string name in backToFront)
            Ranks[Of(name)] = rank++;
        for (int layer = 0; layer < Names.Count; layer++)
        {
            if (!backToFront.Contains(Names[layer]))
                Ranks[layer] = rank++;
        }
    }

    /// <summary>The number of a layer; a new name lies in front of all others.</summary>
    public static int Of(string name)
    {
        int index = Names.IndexOf(name);
        if (index >= 0)
            return index;
        if (Names.Count == Most)
            throw new InvalidOperationException($"No room for sorting layer {name}: there are {Most} already.");
        Ranks[Names.Count] = Names.Count;
        Names.Add(name);
        return Names.Count - 1;
    }

    public static string NameOf(int layer) => Names[layer];

    internal static int RankOf(int layer) => Ranks[layer];
}
