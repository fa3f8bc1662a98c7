namespace ReporterConsole;

/// <summary>One message of the log, as the console keeps it.</summary>
public sealed class LogEntry
{
    private const int MostCharacters = 65_535;
    private const int MostOfLine = 500;
    private const string Dots = "...";

    private static readonly char[] Blanks = [' ', '\t', '\r', '\n'];

    /// <param name="text">May begin with a category and a time in brackets.</param>
    public LogEntry(LogKind type, string text, string stacktrace, int sampleId)
    {
        (LogType, Stacktrace, SampleId) = (type, stacktrace, sampleId);
        text = text.Trim(Blanks);
        Category = TakeMeta(ref text);
        Datetime = TakeMeta(ref text);
        Condition = text.Length <= MostCharacters ? text : text[..(MostCharacters - Dots.Length - 1)] + Dots;
    }

    /// <summary>So many equal messages it stands for.</summary>
    public int Count { get; set; } = 1;

    public LogKind LogType { get; }

    public string Condition { get; }

    /// <summary>What a row can show of it.</summary>
    public string Line => field ??= Condition.AsSpan().IndexOfAny('\n', '\r') is >= 0 and var end ? Cut(Condition[..end]) : Cut(Condition);

    public string Stacktrace { get; }

    /// <summary>What the game was like then.</summary>
    public int SampleId { get; }

    public string? Category { get; }

    public string? Datetime { get; }

    public bool IsError => LogType is LogKind.Error or LogKind.Assert or LogKind.Exception;

    /// <summary>In bytes, roughly.</summary>
    public float GetMemoryUsage() => 2 * (Condition.Length + Stacktrace.Length) + 12;

    private static string Cut(string line) => line.Length <= MostOfLine ? line : line[..MostOfLine];

    private static string? TakeMeta(ref string text)
    {
        if (!text.StartsWith('[') || text.IndexOf(']') is not (> 0 and var end))
            return null;
        string meta = text[1..end];
        text = text[(end + 1)..];
        return meta;
    }
}

/// <summary>The game at the moment of a message.</summary>
/// <param name="Time">Real time since the start, in seconds.</param>
/// <param name="LoadedScene">Number of the place among <see cref="Reporter.KnownLocations"/>.</param>
/// <param name="Memory">In megabytes.</param>
public readonly record struct Sample(float Time, int LoadedScene, float Memory, float Fps)
{
    public const int MemSize = 13;

    public string SceneName => Reporter.KnownLocations.ElementAtOrDefault(LoadedScene) ?? "unknown";
}
