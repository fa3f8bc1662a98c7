namespace Engine;

/// <summary>Named levels of depth: all of a later one lies over all of an earlier one. The first number is the farthest.</summary>
public static class SortingLayers
{
    public const int Most = 64;

    private static readonly List<string> Names = ["Default"];

    /// <summary>Fixes the order, from the back to the front.</summary>
    public static void Set(params ReadOnlySpan<string> backToFront)
    {
        if (backToFront.Length > Most)
            throw new ArgumentException($"There can be {Most} sorting layers, not {backToFront.Length}.", nameof(backToFront));
        Names.Clear();
        Names.AddRange(backToFront);
        if (!Names.Contains("Default"))
            Names.Insert(0, "Default");
    }

    /// <summary>The place of a layer; a new name lies in front of all others.</summary>
    public static int Of(string name)
    {
        int index = Names.IndexOf(name);
        if (index >= 0)
            return index;
        if (Names.Count == Most)
            throw new InvalidOperationException($"No room for sorting layer {name}: there are {Most} already.");
        Names.Add(name);
        return Names.Count - 1;
    }

    public static string NameOf(int layer) => Names[layer];
}
