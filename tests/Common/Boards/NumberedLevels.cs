namespace Common;

/// <summary>The levels that players meet, in their order. Those for developers have names.</summary>
public static class NumberedLevels
{
    public static int[] All { get; } =
    [
        .. Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json")
            .Select(static file => int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) ? number : 0)
            .Where(static number => number > 0)
            .Order(),
    ];
}
