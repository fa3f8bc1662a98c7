namespace Gallery;

/// <summary>Prints levels, by name.</summary>
internal static class LevelPage
{
    public static void Show(string[] names) => Console.WriteLine(string.Join(' ', names));
}
