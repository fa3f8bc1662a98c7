/*
 * Reads a text file from the content folder at the first request and serves its lines by fixed
 * position. The lines are kept for the rest of the run.
 */
using Kernova.Utils.Files;

namespace Mirel.Debuggers;

/// <summary>Which build this is. The build itself writes the file, line by line.</summary>
public static class BuildInfo
{
    public const string FILE_NAME = "build_info.txt";

    /// <summary>
    /// These positions must match the order in which the lines are written.
    /// </summary>
    private const int AGENT_STRING_IDX = 0;
    private const int TIME_STRING_IDX = 1;
    private const int NAME_STRING_IDX = 2;
    private const int PROJECT_SHA_STRING_IDX = 3;
    private const int SOURCES_SHA_STRING_IDX = 4;

    private static string[]? _infoStrings;

    public static string GetAgent() => GetStringAt(AGENT_STRING_IDX);

    public static string GetTime() => GetStringAt(TIME_STRING_IDX);

    public static string GetName() => GetStringAt(NAME_STRING_IDX);

    /// <summary>
    /// Drops the label, leaving the bare value.
    /// </summary>
    public static string GetProjectSHA() => GetStringAt(PROJECT_SHA_STRING_IDX).Replace("Project SHA: ", "");

    public static string GetSourcesSHA() => GetStringAt(SOURCES_SHA_STRING_IDX).Replace("Sources SHA: ", "");

    /// <summary>Empty for a line that isn't there.</summary>
    public static string GetStringAt(int index) => (_infoStrings ??= Read()).ElementAtOrDefault(index) ?? "";

    private static string[] Read()
    {
        // Trimming also removes the carriage return of Windows line ends; blank lines stay, so
        // positions hold.
        if (FileFacade.LoadTextFile(Path.Combine(Storage.ContentFolder, FILE_NAME), out string? text, out string? error))
            return text.Split('\n', StringSplitOptions.TrimEntries);
        Log.Error($"Can't read '{FILE_NAME}': {error}");
        // The empty array is kept too, so a failed read is logged once and not repeated.
        return [];
    }
}
