namespace Engine;

/// <summary>What stands on the command line after the program's name: <c>--data DIR --verbose</c>.</summary>
public static class CommandLine
{
    private static readonly string[] Words = Environment.GetCommandLineArgs();

    public static bool Has(string option) => Array.IndexOf(Words, option) > 0;

    /// <summary>The word after the option; null without it.</summary>
    public static string? Value(string option) =>
        Array.IndexOf(Words, option) is var at and > 0 ? Words.ElementAtOrDefault(at + 1) : null;

    public static int Number(string option, int otherwise) => int.TryParse(Value(option), out int value) ? value : otherwise;
}
