using System.Reflection;

namespace Mirel.App;

/// <summary>What whoever builds the game decides: <c>dotnet build -p:ContentServer=https://example.com/</c>. Empty without it.</summary>
public static class BuildSettings
{
    /// <summary>Base address, with a slash at its end. <c>--content-server URL</c> on the command line replaces it; empty means that the game stays offline.</summary>
    public static string ContentServer { get; } = ReadOption("--content-server") ?? Read("ContentServer");

    /// <summary>What the crash-reporting service knows the game by.</summary>
    public static string CrashReportsKey { get; } = Read("CrashReportsKey");

    private static string Read(string name) =>
        typeof(BuildSettings).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(setting => setting.Key == name)?.Value ?? "";

    private static string? ReadOption(string name)
    {
        string[] arguments = Environment.GetCommandLineArgs();
        int option = Array.IndexOf(arguments, name);
        return option >= 0 ? arguments.ElementAtOrDefault(option + 1) : null;
    }
}
