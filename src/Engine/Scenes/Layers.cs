namespace Engine;

/// <summary>Named layers of objects, for the masks of cameras and touches.</summary>
public static class Layers
{
    public const int Most = 32;

    private static readonly List<string> Names = ["Default"];

    /// <summary>The number of a layer; a new name takes the next free one.</summary>
    public static int Of(string name)
    {
        int index = Names.IndexOf(name);
        if (index >= 0)
            return index;
        if (Names.Count == Most)
            throw new InvalidOperationException($"No room for layer {name}: there are {Most} already.");
        Names.Add(name);
        return Names.Count - 1;
    }

    public static string NameOf(int layer) => Names[layer];

    public static bool IsNamed(int layer) => layer < Names.Count;

    public static uint Mask(params ReadOnlySpan<string> names)
    {
        uint mask = 0;
        foreach (string name in names)
            mask |= 1u << Of(name);
        return mask;
    }
}
